export { UnbindMeterRelation as default } from '~/services/meter-archive/relations/UnbindMeterRelation';

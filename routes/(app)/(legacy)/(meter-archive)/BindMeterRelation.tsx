export { BindMeterRelation as default } from '~/services/meter-archive/relations/BindMeterRelation';

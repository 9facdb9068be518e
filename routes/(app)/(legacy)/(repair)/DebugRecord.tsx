export { DebugRecordScreen as default } from '~/services/repair/DebugRecordScreen';

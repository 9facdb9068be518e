export { GroupService as default } from '~/services/registry/GroupService';

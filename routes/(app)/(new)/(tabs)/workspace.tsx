export { WorkspacePage as default } from '~/new-app/features/workspace/WorkspacePage';

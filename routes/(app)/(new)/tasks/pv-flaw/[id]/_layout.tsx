export { PVFlawTaskLayout as default } from '~/new-app/features/pv-tasks/layouts';

/**
 * Opening `handle` by its address puts `index` beneath it in the stack.
 */
export const unstable_settings = { initialRouteName: 'index' };

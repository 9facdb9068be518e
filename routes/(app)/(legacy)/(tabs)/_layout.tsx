export { MainTabsLayout as default } from '~/tabs/MainTabsLayout';

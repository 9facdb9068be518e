export { PowerSwitch as default } from '~/services/power-switch/PowerSwitch';

export { PowerStartStopList as default } from '~/services/power-start-stop/PowerStartStopList';

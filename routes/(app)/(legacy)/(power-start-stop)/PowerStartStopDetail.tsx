export { PowerStartStopDetail as default } from '~/services/power-start-stop/PowerStartStopDetail';

export { WiringPage as default } from '~/new-app/features/device-monitor/WiringPage';

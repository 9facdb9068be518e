export { WiringDiagramPage as default } from '~/new-app/features/device-monitor/WiringDiagramPage';

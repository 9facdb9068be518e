export { CameraMonitorList as default } from '~/services/camera-monitor/CameraMonitorList';

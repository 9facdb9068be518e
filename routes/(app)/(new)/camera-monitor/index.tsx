export { CameraMonitorPage as default } from '~/new-app/features/camera-monitor/CameraMonitorPage';

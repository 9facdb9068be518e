export { CameraMonitor as default } from '~/services/camera-monitor/CameraMonitor';

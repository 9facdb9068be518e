export { SwitchRoomMonitor as default } from '~/services/monitor/switch-room/SwitchRoomMonitor';

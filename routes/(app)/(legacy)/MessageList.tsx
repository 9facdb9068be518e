export { MessageList as default } from '~/services/message/MessageList';

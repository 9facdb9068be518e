export { UserAuth as default } from '~/services/electricity-selling/authorize/UserAuth';

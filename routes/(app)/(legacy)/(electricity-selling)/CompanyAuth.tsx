export { CompanyAuth as default } from '~/services/electricity-selling/authorize/CompanyAuth';

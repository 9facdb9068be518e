export { SDCustomerService as default } from '~/services/electricity-selling/customer-service/SDCustomerService';

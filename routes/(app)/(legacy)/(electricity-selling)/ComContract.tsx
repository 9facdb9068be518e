export { ComContract as default } from '~/services/electricity-selling/company-contract/ComContract';

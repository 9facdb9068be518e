export { ComContractTemplateList as default } from '~/services/electricity-selling/samples/ComContractTemplateList';

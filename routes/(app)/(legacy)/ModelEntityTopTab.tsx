export { ModelEntityTopTab as default } from '~/services/model/record/ModelEntityTopTab';

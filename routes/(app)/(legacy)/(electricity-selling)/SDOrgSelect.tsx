export { SDOrgSelect as default } from '~/services/electricity-selling/org/SDOrgSelect';

export { PickOrganization as default } from '~/core/people/PickOrganization';

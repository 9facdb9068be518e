export { DeclareElec as default } from '~/services/electricity-selling/declaration/DeclareElec';

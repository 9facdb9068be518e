export { TeamAccess as default } from '~/services/energy-consumption/target/TeamAccess';

export { EnergyUsageEvaluation as default } from '~/services/architecture/evaluation/EnergyUsageEvaluation';

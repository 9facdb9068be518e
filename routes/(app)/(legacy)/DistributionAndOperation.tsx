export { DistributionAndOperation as default } from '~/services/distribution-ops/DistributionAndOperation';

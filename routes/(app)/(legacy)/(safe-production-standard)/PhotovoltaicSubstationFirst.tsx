export { PhotovoltaicSubstationFirst as default } from '~/services/safe-production-standard/pvWorkTicket';

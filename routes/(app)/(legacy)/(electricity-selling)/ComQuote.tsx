export { ComQuote as default } from '~/services/electricity-selling/requests/ComQuote';

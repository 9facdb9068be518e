export { WiringDiagramScreen as default } from '~/services/wiring/WiringDiagramScreen';

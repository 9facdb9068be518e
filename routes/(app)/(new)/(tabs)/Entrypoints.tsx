export { EntrypointPage as default } from '~/new-app/main/EntrypointPage';

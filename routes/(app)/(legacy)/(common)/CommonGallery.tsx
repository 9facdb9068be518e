export { CommonGallery as default } from '~/core/media/CommonGallery';

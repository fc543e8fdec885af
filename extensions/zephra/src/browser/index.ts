export { EditableGallery, type EditableGalleryProps } from './editable-gallery';

export { Image } from './image';
export type { ImageProps } from './image';
export { ImageEditingButton } from './image-editing-button';
export type { ImageEditingButtonProps } from './image-editing-button';
export type { MediaEditOption } from './media-edit';
export type { ImageData } from './picture-size';
export { UploadProblem, UploadProblemLine } from './upload-problem';

export { Image } from './image';
export type { ImageProps } from './image';
export { ImageEditingButton } from './image-editing-button';
export type { ImageEditingButtonProps, MediaEditOption } from './image-editing-button';
export type { ImageData } from './picture-size';

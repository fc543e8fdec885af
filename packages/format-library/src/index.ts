import { registerFormatType } from '@veltrane/rich-text';
import { link } from './link';
import { bold, italic, strikethrough } from './simple-formats';
import { textColor } from './text-color';

/** @public */
export { createLinkFormat } from './link/create-link-format';
/** @public */
export { getFormatBoundary } from './link/get-format-boundary';
/** @public */
export { lock, unlock } from './lock-unlock';

registerFormatType('core/bold', bold);
registerFormatType('core/italic', italic);
registerFormatType('core/link', link);
registerFormatType('core/strikethrough', strikethrough);
registerFormatType('core/text-color', textColor);

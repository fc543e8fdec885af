import { registerFormatType } from '@veltrane/rich-text';
import { bold, italic, strikethrough } from './simple-formats';

registerFormatType('core/bold', bold);
registerFormatType('core/italic', italic);
registerFormatType('core/strikethrough', strikethrough);

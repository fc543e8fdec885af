import { isURL } from '@veltrane/url';

export const isWebAddress = (text: string): boolean => isURL(text) && /^https?:/i.test(text);

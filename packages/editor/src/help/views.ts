import { lazyView } from '@veltrane/compose';
import { EditorHelpTopics as HelpSheet } from './editor-help-topics';

/** Neither its screens nor its pictures are loaded until it is drawn. */
export const EditorHelpTopics = lazyView(() => HelpSheet);

import { lazyView } from '@veltrane/compose';
import { EditorHelpTopics as HelpSheet } from './editor-help-topics';

/** A phone loads neither its screens nor its pictures until it is drawn. */
export const EditorHelpTopics = lazyView(() => HelpSheet);

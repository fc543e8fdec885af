import { lazyView } from '@veltrane/compose';
import { EditorHelpTopics as HelpSheet } from './editor-help-topics';

/** The help sheet. Phones load its screens and pictures only when it is first rendered. */
export const EditorHelpTopics = lazyView(() => HelpSheet);

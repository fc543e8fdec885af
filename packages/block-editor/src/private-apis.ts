import { lock } from './lock-unlock';
import { ExperimentalBlockEditorProvider } from './provider';
import { RichText } from './rich-text';
import { cleanEmptyObject } from './styles/supports';

/** What the editor's other packages may use of this one, beside what everybody may. */
export const privateApis = {};

lock(privateApis, {
	ExperimentalBlockEditorProvider,
	PrivateRichText: RichText,
	cleanEmptyObject,
});

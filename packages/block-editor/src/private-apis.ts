import { lock } from './lock-unlock';
import { ExperimentalBlockEditorProvider } from './provider';
import { RichText } from './rich-text';
import { getRichTextValues } from './rich-text/rich-text-values';
import { useStyleOverride } from './styles/block-look/use-style-override';
import { cleanEmptyObject } from './styles/supports';

/** What the editor's other packages may use of this one, beside what everybody may. The browser entry adds to it. */
export const privateApis = {};

lock(privateApis, {
	ExperimentalBlockEditorProvider,
	PrivateRichText: RichText,
	cleanEmptyObject,
	getRichTextValues,
	useStyleOverride,
});

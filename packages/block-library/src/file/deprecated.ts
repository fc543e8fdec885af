import { getElementClassName } from '@veltrane/block-editor/supports';
import { type BlockDeprecation, earlierVersion } from '@veltrane/blocks';
import { fromMarkup, innerHTML } from '../media/markup';
import { BUTTON, NAME_LINK, saveFile, schema } from './markup';

const described = {
	...schema,
	fileName: innerHTML(NAME_LINK),
	downloadButtonText: innerHTML(BUTTON),
};
const { fileId: _, ...undescribed } = described;

const version = (attributes: typeof undescribed, buttonClass?: string) =>
	earlierVersion({
		// In these versions, the preview's label was saved in the language of the editor that wrote it.
		attributes: { ...attributes, previewLabel: fromMarkup('string', 'object', 'aria-label') },
		supports: { anchor: true, align: true },
		save: ({ attributes: file }) => saveFile(file, file.previewLabel ?? '', buttonClass),
		migrate: ({ previewLabel: _label, ...file }) => file,
	});

/** The earlier versions of the file block, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	version(described, getElementClassName('button')),
	version(described),
	version(undescribed),
];

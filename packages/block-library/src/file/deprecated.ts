import { getElementClassName } from '@veltrane/block-editor/supports';
import { type BlockDeprecation, earlierVersion } from '@veltrane/blocks';
import { __, sprintf } from '@veltrane/i18n';
import { innerHTML } from '../media/markup';
import { BUTTON, NAME_LINK, saveFile, schema } from './markup';

const described = {
	...schema,
	fileName: innerHTML(NAME_LINK),
	downloadButtonText: innerHTML(BUTTON),
};
const { fileId: _, ...undescribed } = described;

const version = (attributes: typeof undescribed, buttonClass?: string) =>
	earlierVersion({
		attributes,
		supports: { anchor: true, align: true },
		save({ attributes: file }) {
			/* translators: %s: the name of a file. */
			const label = file.fileName ? sprintf(__('Embed of %s.'), file.fileName) : __('PDF embed');
			return saveFile(file, label, buttonClass);
		},
	});

/** Forms in which files were saved, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	version(described, getElementClassName('button')),
	version(described),
	version(undescribed),
];

import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { select } from '@veltrane/data';
import { addFilter } from '@veltrane/hooks';
import { __ } from '@veltrane/i18n';

/**
 * Changes the texts about blocks that the phone can't edit, so that they mention the host's web editor if the
 * host has one or could have one. The capabilities may change while a post is open, so the filters read them
 * each time.
 */
export function addUnsupportedBlockTexts(): void {
	addFilter('native.missing_block_detail', 'native/missing_block', (detail: string) => {
		const { hasWebEditor, couldHaveWebEditor } = readCapabilities();
		return hasWebEditor || couldHaveWebEditor
			? __('You can edit this block using the web version of the editor.')
			: detail;
	});

	addFilter(
		'native.unsupported_block_details_extra_note',
		'native/unsupported_block_details',
		(description: string) => {
			if (!needsLogin()) {
				return description;
			}
			const note = __(
				'Note: You must allow Veltranet login to edit this block in the mobile editor.',
			);
			return description ? `${description}\n\n${note}` : note;
		},
	);

	addFilter(
		'native.unsupported_block_details_web_editor_action',
		'native/unsupported_block_details',
		(label: string) => (needsLogin() ? __('Open Zephra Security settings') : label),
	);
}

function needsLogin(): boolean {
	const { hasWebEditor, couldHaveWebEditor } = readCapabilities();
	return couldHaveWebEditor && !hasWebEditor;
}

function readCapabilities() {
	const { capabilities } = select(blockEditorStore).getSettings();
	return {
		hasWebEditor: capabilities?.unsupportedBlockEditor === true,
		couldHaveWebEditor: capabilities?.canEnableUnsupportedBlockEditor === true,
	};
}

import { store as blockEditorStore } from '@veltrane/block-editor/store';
import {
	type ThemeSettings,
	createMediaBlock,
	getColorsAndGradients,
	getGlobalStyles,
	insertAfterSelected,
} from '@veltrane/block-editor';
import { followUploads, isText } from '@veltrane/block-editor/uploads';
import { type Block, parse, parseAgain, pasteHandler, serialize } from '@veltrane/blocks';
import { type PrivateDispatch as CoreDispatch, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import {
	type HostEvents,
	subscribeConnectionStatus,
	subscribeMediaAppend,
	subscribeParentGetHtml,
	subscribeParentToggleHTMLMode,
	subscribeReplaceBlock,
	subscribeSetTitle,
	subscribeShowNotice,
	subscribeToContentUpdate,
	subscribeUpdateCapabilities,
	subscribeUpdateEditorSettings,
	subscribeUpdateHtml,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { BackHandler } from 'react-native';
import { nestGalleries, setGalleryGeneration } from '../gallery-generation';
import { unlock } from '../lock-unlock';
import { store as editorStore } from '../store';
import { insertContentWithTitle } from '../title/insert-content-with-title';
import { countAhead } from '../word-count/count-post';
import { type GivenPost, type HandedOver, handOver, writeOpenPost } from './hand-over';
import { appendToText, changeText, replaceInText } from './text-mode';

/** A theme as hosts give it, in JSON texts. */
export interface RawTheme {
	rawStyles?: string;
	rawFeatures?: string;
}

/** Returns the editor's settings for the host's theme. If the theme has no colours, the present ones stay. */
export function getThemeColors(
	registry: Registry,
	{ rawStyles, rawFeatures }: RawTheme,
): ThemeSettings {
	const { colors, gradients } = registry.select(editorStore).getEditorSettings();
	try {
		return rawStyles && rawFeatures
			? getGlobalStyles(rawStyles, rawFeatures)
			: getColorsAndGradients(colors, gradients, rawFeatures);
	} catch {
		// A faulty theme must not keep the post from opening.
		console.warn("The theme is left out: it isn't built like one.");
		return getColorsAndGradients(colors, gradients);
	}
}

/** Stops answering the host's requests for the open post. Called before another post is opened. */
export let stopAnswering = (): void => {};

/** Answers the host's requests for the open post, until the returned function is called. */
export function answerHost(registry: Registry, title: string, opened: GivenPost): () => void {
	const editor = registry.dispatch(editorStore);
	const blockEditor = registry.dispatch(blockEditorStore);
	const core = unlock<CoreDispatch>(registry.dispatch(coreStore));
	const notices = registry.dispatch(noticesStore);
	const { getEditedPostAttribute, getEditorBlocks, getEditorMode, hasEditorRedo } =
		registry.select(editorStore);
	const { getBlock, getSelectedBlockClientId, getSelectionEnd, getSelectionStart } =
		registry.select(blockEditorStore);

	const uploads = followUploads(registry, hasEditorRedo);
	let given = opened;
	let known: HandedOver = { title, html: opened.html };
	const handOverPost = () => {
		uploads.settle();
		known = handOver(registry, known, given);
	};

	/**
	 * The blocks from which the HTML text was made, while the post is edited as text. Blocks that the user
	 * changes there get new ids afterwards.
	 */
	let blocksOfText: readonly Block[] = [];
	/**
	 * The selection before the post was shown as HTML text. It is restored afterwards, unless the user has
	 * changed its block in the text.
	 */
	let place = [getSelectionStart(), getSelectionEnd()] as const;
	const isThere = ({ clientId, attributeKey }: (typeof place)[number]) =>
		clientId ? getBlock(clientId) !== null : attributeKey !== undefined;
	const toggleMode = () => {
		handOverPost();
		if (getEditorMode() === 'text') {
			blocksOfText = [];
			editor.switchEditorMode('visual');
			uploads.settleSoon();
			// If a block is selected, that selection is newer than `place`: the user went on typing until the
			// blocks disappeared.
			const hasCaret = getSelectedBlockClientId() !== null;
			if (!hasCaret && place.every(isThere)) {
				blockEditor.resetSelection(...place);
			}
		} else {
			blocksOfText = getEditorBlocks();
			place = [getSelectionStart(), getSelectionEnd()];
			editor.togglePostTitleSelection(false);
			editor.switchEditorMode('text');
		}
	};

	const appendMedia = ({ mediaType, mediaId, mediaUrl }: HostEvents['mediaAppend']) => {
		const block = createMediaBlock({ id: mediaId, type: mediaType, url: mediaUrl });
		if (!block) {
			notices.createErrorNotice(__('File type not supported as a media file.'));
		} else if (isText()) {
			appendToText([block]);
		} else {
			insertAfterSelected(registry, [block]);
		}
	};

	const replaceContent = ({ html }: HostEvents['updateHtml']) => {
		if (isText()) {
			changeText(() => html);
		} else if (html !== serialize(getEditorBlocks())) {
			// The user may be writing in a block whose text stays the same, so `parseAgain` keeps such
			// blocks.
			const blocks = parseAgain(html, getEditorBlocks());
			editor.resetEditorBlocks(blocks, { __unstableShouldCreateUndoLevel: false });
		}
		given = { html, written: writeOpenPost(registry) };
	};

	const replaceBlock = (payload: HostEvents['replaceBlock']) => {
		const block = isText() ? null : getBlock(payload.clientId);
		if (!block && !(isText() && replaceInText(blocksOfText, payload))) {
			notices.createErrorNotice(__('Block has been deleted or is unavailable.'));
		} else if (block && payload.html !== serialize(block)) {
			blockEditor.replaceBlock(payload.clientId, parse(payload.html));
		}
	};

	const updateSettings = ({
		galleryWithImageBlocks,
		...theme
	}: HostEvents['updateEditorSettings']) => {
		if (typeof galleryWithImageBlocks === 'boolean') {
			setGalleryGeneration(galleryWithImageBlocks);
		}
		// A post that is edited as text needs no conversion now, as its text is parsed anew afterwards.
		if (galleryWithImageBlocks === true && !isText()) {
			nestGalleries(registry);
		}
		// The host may send the flag for galleries alone, which doesn't change the theme.
		if ('rawStyles' in theme || 'rawFeatures' in theme) {
			editor.updateEditorSettings({ ...getThemeColors(registry, theme) });
		}
	};

	const updateContent = ({ content }: HostEvents['onContentUpdate']) => {
		insertContentWithTitle(
			getEditedPostAttribute('title'),
			pasteHandler({ plainText: content, mode: 'BLOCKS' }),
			(title) => editor.editPost({ title }),
			(blocks) =>
				isText()
					? appendToText(blocks)
					: blockEditor.insertBlocks(blocks, undefined, undefined, false),
		);
		editor.togglePostTitleSelection(false);
	};

	/** Handles the back button. Returns whether that did anything; if not, the host handles it. */
	const goBack = (): boolean => {
		const isAnythingSelected = getSelectedBlockClientId() !== null;
		if (isAnythingSelected) {
			blockEditor.clearSelectedBlock();
		}
		return isAnythingSelected;
	};

	const subscriptions = [
		uploads,
		{ remove: countAhead(() => (isText() ? [] : getEditorBlocks())) },
		subscribeConnectionStatus(({ isConnected }) => isConnected && core.forgetFailures()),
		subscribeParentGetHtml(handOverPost),
		subscribeParentToggleHTMLMode(toggleMode),
		subscribeSetTitle(({ title }) => editor.editPost({ title })),
		subscribeUpdateHtml(replaceContent),
		subscribeReplaceBlock(replaceBlock),
		subscribeMediaAppend(appendMedia),
		subscribeUpdateEditorSettings(updateSettings),
		subscribeUpdateCapabilities((capabilities) => editor.updateEditorSettings({ capabilities })),
		subscribeShowNotice(({ message }) => notices.createSuccessNotice(message)),
		BackHandler.addEventListener('hardwareBackPress', goBack),
		subscribeToContentUpdate(updateContent),
	];
	stopAnswering = () => {
		for (const subscription of subscriptions.splice(0)) {
			subscription.remove();
		}
	};
	return stopAnswering;
}

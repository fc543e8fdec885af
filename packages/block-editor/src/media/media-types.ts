import { __ } from '@veltrane/i18n';

export const MEDIA_TYPE_IMAGE = 'image';
export const MEDIA_TYPE_VIDEO = 'video';
export const MEDIA_TYPE_AUDIO = 'audio';
export const MEDIA_TYPE_ANY = 'any';

interface MediaTexts {
	title: string;
	instructions: string;
	hint: string;
}

/** The texts of an empty media block that accepts only one type of media, by this type. */
const texts: Readonly<Record<string, () => MediaTexts>> = {
	[MEDIA_TYPE_IMAGE]: () => ({
		title: __('Image'),
		instructions: __('Add image'),
		hint: __('Double tap to select an image'),
	}),
	[MEDIA_TYPE_VIDEO]: () => ({
		title: __('Video'),
		instructions: __('Add video'),
		hint: __('Double tap to select a video'),
	}),
	[MEDIA_TYPE_AUDIO]: () => ({
		title: __('Audio'),
		instructions: __('Add audio'),
		hint: __('Double tap to select an audio file'),
	}),
};

export function getPlaceholderTexts(allowedTypes: readonly string[]): MediaTexts {
	const [only] = allowedTypes;
	const ofType = allowedTypes.length === 1 && texts[only!];
	return ofType
		? ofType()
		: {
				title: __('Media'),
				instructions: __('Add image or video'),
				hint: __('Double tap to select'),
			};
}

/**
 * Returns the title for the list of media sources; undefined if there is no title for this combination of
 * types.
 */
export function getPickerTitle(
	allowedTypes: readonly string[],
	{ isReplacing = false, isMultiple = false } = {},
): string | undefined {
	switch ([...allowedTypes].sort().join()) {
		case 'image':
			return isReplacing
				? __('Replace image')
				: isMultiple
					? __('Choose images')
					: __('Choose image');
		case 'video':
			return isReplacing ? __('Replace video') : __('Choose video');
		case 'image,video':
			return isReplacing ? __('Replace image or video') : __('Choose image or video');
		case 'audio':
			return isReplacing ? __('Replace audio') : __('Choose audio');
		case 'any':
			return isReplacing ? __('Replace file') : __('Choose file');
		default:
			return undefined;
	}
}

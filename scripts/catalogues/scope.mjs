/**
 * The differences between a domain's key list and the texts in the code. Hosts provide their own translations
 * of what only a phone shows, so those texts have no key. A text that also occurs in a file outside
 * `filesLeftOut` keeps its key.
 *
 * @typedef {object} Scope
 * @property {RegExp} [filesLeftOut]
 * @property {(string | RegExp)[]} [keysLeftOut]
 * @property {string[]} [keysAdded] keys of texts that the code doesn't pass to a translation function as
 * literals
 */

/** @type {(context: string, ...texts: string[]) => string[]} */
const inContext = (context, ...texts) => texts.map((text) => `${context}\u0004${text}`);

const SCREEN_READER_HINT = /^(double.tap|tap here to|tap to hide|navigates to)/i;

/** @type {Record<string, Scope>} */
export const SCOPES = {
	default: {
		// The files of the help screens, the actions menu, the media pickers and the offline notices.
		filesLeftOut: /\/(help|block-actions-menu)\/|\/(media-sources|offline-status)\.tsx?$/,
		keysLeftOut: [
			SCREEN_READER_HINT,
			/^(Choose|Replace) (image|video|audio|file)/,
			/^(Add To (Beginning|End)|Add Block (Before|After)|Replace Current Block|Choose where to add the block)$/,
			'Block settings',
			'Waiting for connection',
		],
		keysAdded: [
			...inContext('text direction', 'ltr'),
			// The only text of the actions menu that hosts don't translate.
			...inContext('verb', 'Group'),
			// The names of the preset font sizes, which the code reads from the theme.
			...inContext('font size name', 'Small', 'Normal', 'Medium', 'Large', 'Huge'),
		],
	},
	zephra: {
		keysLeftOut: [
			SCREEN_READER_HINT,
			/^Video caption/,
			'Access this Paywall block on your web browser for advanced settings.',
			'ADD MEDIA',
			'Address Settings',
			'Autoplay may cause usability issues for some users.',
			'Edit video',
			'Gallery style',
			'Invalid URL.',
			'Tiled gallery settings',
			'Zephra powered',
		],
		keysAdded: [
			...inContext('block style label', 'Tiled mosaic', 'Circles', 'Square tiles', 'Tiled columns'),
			'images',
		],
	},
	'layout-grid': {
		keysLeftOut: [
			/^(One|Two|Three|Four) columns?$/,
			'Column Settings',
			'Note: Layout may vary between themes and screen sizes',
			'Padding',
		],
	},
	'zephra-reelix-pkg': {
		keysLeftOut: [
			'Add description',
			'Add title',
			'Edit video',
			'Manual',
			'No description',
			'Playback Bar Color',
			'Playback Settings',
			'Privacy and Rating',
			'Video caption. %s',
			'Video caption. Empty',
		],
	},
};

/**
 * Writes src/collected.ts: the path data of the icons that come from the icon package. Run it after a change
 * of the table `PICTURES`: npm run collect --workspace packages/icons
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

/**
 * The name of each icon here, with its name in the icon package. A name without an ending such as
 * `-24-filled` stands for the outlined icon of 24 units.
 */
const PICTURES = {
	alignCenter: 'text-align-center',
	alignLeft: 'text-align-left',
	alignRight: 'text-align-right',
	archive: 'archive',
	arrowDown: 'arrow-down',
	arrowLeft: 'arrow-left',
	arrowRight: 'arrow-right',
	arrowUp: 'arrow-up',
	atSymbol: 'mention',
	audio: 'music-note-2',
	backup: 'history',
	blockDefault: 'cube',
	calendar: 'calendar-month',
	cancelCircleFilled: 'dismiss-circle-24-filled',
	caption: 'subtitles',
	capturePhoto: 'camera',
	captureVideo: 'video',
	category: 'folder',
	check: 'checkmark',
	chevronDown: 'chevron-down',
	chevronLeft: 'chevron-left',
	chevronRight: 'chevron-right',
	chevronUp: 'chevron-up',
	classic: 'notepad',
	clipboard: 'clipboard-text-ltr',
	close: 'dismiss',
	code: 'braces',
	cog: 'settings',
	color: 'color',
	columns: 'layout-column-three',
	comment: 'comment',
	desktop: 'desktop',
	dragHandle: 're-order-dots-vertical',
	edit: 'edit',
	external: 'open',
	file: 'document-arrow-down',
	formatBold: 'text-bold',
	formatCapitalize: 'text-case-title',
	formatIndent: 'text-indent-increase-ltr',
	formatIndentRTL: 'text-indent-increase-rtl',
	formatItalic: 'text-italic',
	formatListBullets: 'text-bullet-list-ltr',
	formatListBulletsRTL: 'text-bullet-list-rtl',
	formatListNumbered: 'text-number-list-ltr',
	formatListNumberedRTL: 'text-number-list-rtl',
	formatLowercase: 'text-case-lowercase',
	formatOutdent: 'text-indent-decrease-ltr',
	formatOutdentRTL: 'text-indent-decrease-rtl',
	formatStrikethrough: 'text-strikethrough',
	formatUnderline: 'text-underline',
	formatUppercase: 'text-case-uppercase',
	fullscreen: 'full-screen-maximize',
	globe: 'globe',
	grid: 'grid',
	group: 'group',
	headingLevel1: 'text-header-1',
	headingLevel2: 'text-header-2',
	headingLevel3: 'text-header-3',
	headingLevel4: 'text-header-4',
	headingLevel5: 'text-header-5',
	headingLevel6: 'text-header-6',
	help: 'question-circle',
	helpFilled: 'question-circle-24-filled',
	html: 'code',
	image: 'image',
	keyboardClose: 'keyboard-dock',
	layout: 'board',
	link: 'link',
	linkOff: 'link-off',
	list: 'apps-list',
	lock: 'lock-closed',
	media: 'image-add',
	mediaAndText: 'slide-content',
	menu: 'navigation',
	mobile: 'phone',
	moreHorizontalMobile: 'more-horizontal',
	moreVertical: 'more-vertical',
	navigation: 'compass-northwest',
	noticeOutline: 'error-circle',
	offline: 'wifi-off',
	page: 'document',
	pageBreak: 'document-page-break',
	pin: 'pin',
	plugins: 'plug-connected',
	plus: 'add',
	plusCircle: 'add-circle',
	plusCircleFilled: 'add-circle-24-filled',
	post: 'document-text',
	postList: 'news',
	quote: 'text-quote-opening',
	redo: 'arrow-redo',
	refresh: 'arrow-clockwise',
	replace: 'arrow-swap',
	reset: 'arrow-counterclockwise',
	resizeCornerNE: 'arrow-maximize',
	rss: 'rss',
	search: 'search',
	settings: 'options',
	shadow: 'square-shadow',
	share: 'share-android',
	starEmpty: 'star',
	starFilled: 'star-24-filled',
	symbol: 'diamond',
	symbolFilled: 'diamond-24-filled',
	table: 'table',
	tableColumnDelete: 'table-delete-column',
	tableRowDelete: 'table-delete-row',
	tablet: 'tablet',
	tag: 'tag',
	textColor: 'text-color',
	textHorizontal: 'text-direction-horizontal-ltr',
	textVertical: 'text-direction-vertical',
	trash: 'delete',
	undo: 'arrow-undo',
	ungroup: 'group-dismiss',
	verse: 'calligraphy-pen',
	video: 'video-clip',
	warning: 'warning',
};

/**
 * The path is resolved as an import of this module would be, so the script finds the installed
 * package from any working directory. `icons` holds the drawings by full name, and `aliases` leads
 * from other names to them through `parent`.
 */
const { icons, aliases } = JSON.parse(
	readFileSync(fileURLToPath(import.meta.resolve('@iconify-json/fluent/icons.json')), 'utf8'),
);

/** @param {string} name */
function readShapes(name) {
	// "archive" becomes "archive-24-regular", while "star-24-filled" stays as it is. A name that
	// ends in a style must therefore also contain its size, because nothing is added to it.
	const full = /-(regular|filled)$/.test(name) ? name : `${name}-24-regular`;
	// An alias is followed for one step. If the name is in neither table, the lookup ends in
	// undefined instead of failing here, and the check below reports it.
	const icon = icons[full] ?? icons[aliases[full]?.parent];
	// This catches both a missing icon and one of another size. Path data isn't scaled here, and
	// `picture` draws in a square of 24 units, so other sizes wouldn't fit.
	if (icon?.width !== 24) {
		throw new Error(`The icon package has no picture "${full}" for 24 units.`);
	}
	// The flag g is needed twice: `replace` must remove all the paths, and `matchAll` throws
	// without it. Only paths with no attributes besides `d` and this fill match.
	const path = /<path(?: fill="currentColor")? d="([^"]+)"\/>/g;
	// What is left after removing the paths shows what they can't express. An empty group that
	// only sets the colour is dropped too, since the paths get their colour when they are drawn. A
	// circle or a path with an opacity would remain.
	const rest = icon.body.replace(path, '').replace(/^<g fill="currentColor"><\/g>$/, '');
	// Stopping here keeps an icon from losing a part of its drawing unnoticed.
	if (rest) {
		throw new Error(`"${full}" takes more than path data to draw: ${rest}`);
	}
	const shapes = [...icon.body.matchAll(path)];
	// Each path becomes a function in source text, so two paths with the data A and B give "() =>
	// 'A', () => 'B'". These are the arguments of `picture`, which calls them only when the icon
	// is first drawn.
	return shapes.map(([, data]) => `() => '${data}'`).join(', ');
}

/**
 * The keys of the table become names of exported constants, so they must be valid identifiers.
 * They must also differ from the names in src/drawn.ts, because the package's index exports both
 * modules with `export *`.
 */
const pictures = Object.entries(PICTURES).map(
	([name, source]) => `export const ${name} = picture(${readShapes(source)});\n`,
);
// The whole file is replaced, so changes made in it by hand are lost. All icons have been read by
// now, so an error in one of them leaves the previous file untouched.
writeFileSync(
	new URL('src/collected.ts', import.meta.url),
	`// Written by collect.mjs from Fluent UI System Icons.
// Copyright (c) 2020 Microsoft Corporation, MIT License.
import { picture } from './picture';

${pictures.join('')}`,
);

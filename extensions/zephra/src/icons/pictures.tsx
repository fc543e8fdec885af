/*
 * Holds the plug-in's general pictures, in several export forms that callers must tell apart.
 * MediaLibraryIcon is a component, those made by blockIcon are objects with a source and a
 * foreground colour, and the rest are plain elements. Colours from the site's state are read once,
 * while the module loads, so a later change of that state does not recolour them.
 */
import { G, Path, Rect, SVG } from '@veltrane/drawing';
import type { ReactNode } from 'react';
import { getIconColor, tinted } from './color';

const viewBox = '0 0 24 24';
const UNFILLED = { width: 24, height: 24, viewBox, fill: 'none' };
/**
 * The stroke is centred on its path, so it reaches 0.75 beyond it on either side. The envelope in
 * MailIcon runs from x 4.75 to 19.25 and therefore paints from 4 to 20.
 */
const STROKED = { fill: 'none', stroke: 'currentColor', strokeWidth: 1.5 };
/**
 * With the even-odd rule an inner outline becomes a hole whichever way it is drawn, so these paths
 * need no care about direction.
 */
const HOLLOW = { fillRule: 'evenodd', clipRule: 'evenodd' } as const;

/**
 * No fill rule is set here: the inner square is a hole because it runs the opposite way to the
 * outer one. Reversing either would fill the frame.
 */
export const MediaLibraryIcon = (): ReactNode => (
	<SVG width={24} height={24} viewBox={viewBox}>
		<Path d="M5 3h14a2 2 0 0 1 2 2v14a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2zm0 2v14h14V5z" />
		<Path d="M6.5 17 9 13l2 2.5 3-4.5 3.5 6z" />
	</SVG>
);

const blockIcon = (content: ReactNode) =>
	tinted(
		<SVG viewBox={viewBox}>
			<Rect width={24} height={24} fill="none" />
			<G>{content}</G>
		</SVG>,
	);

export const DonationsIcon = blockIcon(
	<Path
		{...HOLLOW}
		d="M12 21 4.4 13A5.4 5.4 0 0 1 12 5.4 5.4 5.4 0 0 1 19.6 13zm0-2.2 6.5-6.8a3.9 3.9 0 0 0-5.4-5.5L12 7.6l-1.1-1.1A3.9 3.9 0 0 0 5.5 12z"
	/>,
);
export const ConversationIcon = blockIcon(
	<Path
		{...HOLLOW}
		d="M3 3h13v10H6l-3 3zm1.5 1.5v8l1-1h9v-7zM18 8h3v13l-3-3H8v-3h1.5v1.5h9l1 1v-8H18z"
	/>,
);
export const DialogueIcon = blockIcon(
	<Path {...HOLLOW} d="M4 4h16v13H8l-4 4zm1.5 1.5v12l2-2h11v-10z" />,
);

/**
 * Falls back to the surrounding text colour where getIconColor returns null, since a path needs an
 * actual value for its stroke.
 */
const color = getIconColor() ?? 'currentColor';

export const TranscriptIcon = blockIcon(
	<>
		<Path d="M11.1 8H20M11.1 15H20" stroke={color} strokeWidth={1.5} />
		<Path d="M4 5.5 8 8l-4 2.5z" fill={color} />
		<Path d="M4 12.5 8 15l-4 2.5z" fill={color} />
	</>,
);
export const TranscriptSpeakerIcon = blockIcon(
	<>
		<Path d="m4 4 7 4-7 4z" />
		<Path d="M4 14.5h16V16H4z" />
		<Path d="M4 18.5h9V20H4z" />
	</>,
);

const drawing = (outline: string) => (
	<SVG viewBox={viewBox}>
		<Path d={outline} />
	</SVG>
);

/**
 * The numeral 5, appended to the outline of either arrow. It starts with an absolute move, so it
 * lands in the same place whatever path precedes it.
 */
const FIVE = 'M10 10h4v1h-3v1.3h1.2a2.1 2.1 0 0 1 0 4.2H10v-1h2.2a1.1 1.1 0 0 0 0-2.2H10z';

export const formatUppercase = drawing('M2 5h12v2H9v12H7V7H2zm12 6h8v2h-3v6h-2v-6h-3z');
export const ControlForwardFiveIcon = drawing(
	`M12 5V2l4.5 3.75L12 9.5v-3a6.5 6.5 0 1 0 6.5 6.5H20a8 8 0 1 1-8-8z${FIVE}`,
);
export const ControlBackFiveIcon = drawing(
	`M12 5V2L7.5 5.75 12 9.5v-3A6.5 6.5 0 1 1 5.5 13H4a8 8 0 1 0 8-8z${FIVE}`,
);

export const flashIcon = (
	<SVG viewBox={viewBox}>
		<Path d="M0 0h24v24H0z" fill="none" />
		<Path d="M13 2 5 14h6l-1 8 9-13h-6z" fill="currentColor" />
	</SVG>
);

/**
 * The root's fill of none is inherited, so the triangle has to name its own.
 */
export const PlayIcon = (
	<SVG viewBox={viewBox} fill="none">
		<Path d="M4 3.5q0-2 2-1.2l13 8.2q2 1.5 0 3L6 21.7q-2 .8-2-1.2z" fill="#fff" />
	</SVG>
);

export const PluginIcon = (
	<SVG viewBox={viewBox} style={{ fill: 'none' }}>
		<Path {...STROKED} d="M7 9h10v4l-3.5 4v3h-3v-3L7 13z" />
		<Path {...STROKED} d="M9.75 9V4" />
		<Path {...STROKED} d="M14.25 9V4" />
	</SVG>
);

export const MailIcon = (
	<SVG {...UNFILLED}>
		<Path
			{...STROKED}
			d="M6 6.75h12q1.25 0 1.25 1.25v8q0 1.25-1.25 1.25H6Q4.75 17.25 4.75 16V8Q4.75 6.75 6 6.75z"
		/>
		<Path {...STROKED} d="m5 7 7 6 7-6" />
	</SVG>
);

export const NewsletterIcon = (
	<SVG {...UNFILLED}>
		<Path
			{...HOLLOW}
			fill="currentColor"
			d="M7.25 8.25H8V3h6v3H9.5v2.25h6.75a4 4 0 0 1 4 4v8.5h-17v-8.5a4 4 0 0 1 4-4zm0 1.5a2.5 2.5 0 0 0-2.5 2.5v7h14v-7a2.5 2.5 0 0 0-2.5-2.5H9.5V15H8V9.75z"
		/>
	</SVG>
);

export const CloudIcon = (
	<SVG {...UNFILLED}>
		<Path
			{...HOLLOW}
			fill="currentColor"
			d="M7 19a4.5 4.5 0 0 1-.9-8.9 6 6 0 0 1 11.8 0A4.5 4.5 0 0 1 17 19zm0-1.5h10a3 3 0 0 0 0-6h-.5a4.5 4.5 0 1 0-9 0H7a3 3 0 0 0 0 6z"
		/>
	</SVG>
);

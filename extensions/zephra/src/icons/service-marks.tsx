// The logos of apps, and of services that provide media.
import { G, Path, Rect, SVG, type SVGProps } from '@veltrane/drawing';
import type { ReactNode } from 'react';
import { tinted } from './color';

const SQUARE = { width: 24, height: 24, viewBox: '0 0 24 24' };

/** Draws four half discs around a point: left, top, right and bottom. */
const pinwheel = (x: number, y: number, reach: number, fills: readonly string[]) =>
	[`${-reach} 0`, `0 ${-reach}`, `${reach} 0`, `0 ${reach}`].map((tip, index) => (
		<Path key={tip} fill={fills[index]} d={`M${x} ${y}a1 1 0 0 0 ${tip}z`} />
	));

/**
 * The spread comes last, so callers can override the size and view box. The discs reach 84 from
 * the centre, from x 2 to 170, which leaves 0.8 free at each side of the box. Their arcs name a
 * radius of 1, which SVG scales up until it spans the distance.
 */
export const GooglePhotosIcon = (props: SVGProps): ReactNode => (
	<SVG {...SQUARE} viewBox="1.2 10.8 169.6 169.6" {...props}>
		{pinwheel(86, 95.6, 84, ['#f6bc04', '#ea4335', '#4285f4', '#34a853'])}
	</SVG>
);

/**
 * A letter o, 12 wide, centred at y 234. Each circle ends 0.1 beside its start, because an arc
 * with equal ends is not drawn. The inner circle runs the opposite way, which makes it a hole.
 */
const ring = (x: number) => `M${x} 200a34 34 0 1 0 .1 0zm0 12a22 22 0 1 1-.1 0z`;
/**
 * Ends at 268, the same baseline as the rings, whose centre is 234 and radius 34.
 */
const stem = (x: number, top: number) => `M${x} ${top}h12V268h-12z`;

/**
 * Holds five letters; the l is the separate Rect in GooglePhotosLogo. The fourth adds a hooked
 * stem to a ring to form the g.
 */
const FIRST_WORD = [
	'M449 188a48 48 0 1 0 13 28h-48v12h36a36 36 0 1 1-10-32z',
	ring(504),
	ring(580),
	`${ring(656)}M690 202h-12v66a22 22 0 0 1-42 9l-11 5a34 34 0 0 0 65-14z`,
	'M790 239a34 34 0 1 0-5 13l-10-6a22 22 0 0 1-40-7zm-54-11a22 22 0 0 1 41 0z',
];
const SECOND_WORD = [
	'M830 172h32a30 30 0 0 1 0 60h-20v36h-12zm12 12v36h20a18 18 0 0 0 0-36z',
	`${stem(904, 172)}M910 226a26 26 0 0 1 52 0v42h-12v-42a17 17 0 0 0-34 0z`,
	ring(1006),
	'M1058 182h12v20h16v11h-16v44h16v11h-28v-55h-10v-11h10z',
	ring(1128),
	'M1220 202v11h-30a8 8 0 0 0 0 16h14a19.5 19.5 0 0 1 0 39h-32v-11h32a8 8 0 0 0 0-17h-14a19 19 0 0 1 0-38z',
];
/**
 * The outline serves as the key, so no two in one list may be equal. Repeated letters differ
 * through their x.
 */
const letters = (outlines: readonly string[]) => outlines.map((d) => <Path key={d} d={d} />);

export const GooglePhotosLogo = (): ReactNode => (
	<SVG viewBox="0 0 1292 448">
		<G>{pinwheel(200, 224, 120, ['#F6B704', '#E54335', '#4280EF', '#34A353'])}</G>
		<G fill="#757575">
			{letters(FIRST_WORD)}
			<Rect x={702} y={172} width={12} height={96} />
		</G>
		<G fill="#757575">{letters(SECOND_WORD)}</G>
	</SVG>
);

/**
 * Each of the two rows has two half discs, flat on the right, and one full disc. The second row
 * starts at 23.1 and ends at 41.9, just inside the view box. A style passed in props replaces the
 * whole style object here, including the background and padding.
 */
export const TavrinIcon = (props: SVGProps): ReactNode => (
	<SVG
		width={46}
		height={42}
		viewBox="0 0 46 42"
		style={{ fill: '#30272e', backgroundColor: '#ffe033', padding: 3, width: 22, height: 24 }}
		{...props}
	>
		<G>
			{letters(
				[0, 23.1].flatMap((top) => [
					`M9.4 ${top}a9.4 9.4 0 0 0 0 18.8z`,
					`M23 ${top}a9.4 9.4 0 0 0 0 18.8z`,
					`M36.6 ${top}a9.4 9.4 0 0 0 0 18.8a9.4 9.4 0 0 0 0-18.8z`,
				]),
			)}
		</G>
	</SVG>
);

/**
 * The first path cuts a P out of the square, and the second fills a smaller P inside it, leaving
 * just an outline of the letter.
 */
export const PexelsIcon = (props: SVGProps): ReactNode => (
	<SVG {...SQUARE} {...props}>
		<Path
			fillRule="evenodd"
			d="M5 3h14a2 2 0 0 1 2 2v14a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2zm3.5 4v10h4.5v-3a3.5 3.5 0 0 0 0-7z"
		/>
		<Path d="M10 8.5h3a2 2 0 0 1 0 4h-1.5v3H10z" />
	</SVG>
);

export const ZephraMobileAppIcon = (): ReactNode => (
	<SVG {...SQUARE} fill="none">
		<Rect width={24} height={24} rx={5} fill="#069E08" />
		<G>
			<Path
				fill="#fff"
				fillRule="evenodd"
				d="M12 3a9 9 0 1 0 .01 0zm-.5 2v8.5H7zm1 5.5H17L12.5 19z"
			/>
		</G>
	</SVG>
);

/**
 * A corner radius of half the width makes this a circle around 74.5, 29.5, the centre of the green
 * disc.
 */
const RING = { x: 46, y: 1, width: 57, height: 57, rx: 28.5 };

/**
 * Order matters: the white circle hides the part of the blue disc beneath it and shows through the
 * green disc's cut-outs. The final stroke covers radii 27.5 to 29.5, so it begins at the green
 * edge and ends exactly at the view box's right side, 104.
 */
export const ZephraAppIcon = (): ReactNode => (
	<SVG width={104} height={59} viewBox="0 0 104 59" fill="none" className="zephra-app-icon">
		<Path
			fill="#0675C4"
			fillRule="evenodd"
			d="M27.5 2a27.5 27.5 0 1 0 .01 0zM13 18h7l7.5 18L35 18h7L30.5 45h-6z"
		/>
		<Rect {...RING} fill="#fff" />
		<Path
			fill="#069E08"
			fillRule="evenodd"
			d="M74.5 2a27.5 27.5 0 1 0 .01 0zM73 7v27H59zm3 18h14L76 52z"
		/>
		<Rect {...RING} fill="none" stroke="#fff" strokeWidth={2} />
	</SVG>
);

/**
 * The shift moves the outline from x 30–64 to 5–39, inside the 43-wide view box.
 */
export const DescriptIcon = tinted(
	<SVG viewBox="0 0 43 43">
		<Path
			transform="translate(-25)"
			fillRule="evenodd"
			clipRule="evenodd"
			d="M30 2h15q9 0 14 6H30zm0 11h16v6H30zm21 0h11l2 6H51zM30 24h9v6h-9zm14 0h20l-2 6H44zM30 35h29q-5 6-14 6H30z"
		/>
	</SVG>,
);

export const ReelixIcon = (
	<SVG width={29} height={21} viewBox="0 0 29 21" fill="none">
		<Path
			fill="#000000"
			fillRule="evenodd"
			clipRule="evenodd"
			d="M5 0h19a5 5 0 0 1 5 5v11a5 5 0 0 1-5 5H5a5 5 0 0 1-5-5V5a5 5 0 0 1 5-5zm6 5v11l9-5.5z"
		/>
	</SVG>
);

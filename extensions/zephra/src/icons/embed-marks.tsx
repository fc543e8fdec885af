/*
 * Draws the marks of the embed providers. Two are tinted here, once, when the module loads; the
 * Facebook and Instagram marks are exported as bare elements, for the caller to tint.
 */
import { G, Path, SVG } from '@veltrane/drawing';
import { tinted } from './color';

/** The corners of a star with twelve flat-ended rays, drawn as one outline. */
const STARBURST = Array.from({ length: 12 }, (_, ray) => {
	const [cos, sin] = [Math.cos((ray * Math.PI) / 6), Math.sin((ray * Math.PI) / 6)];
	// Turns a distance along the ray and one across it into a point around the centre 50, 50. For
	// ray 0, at(49, -5.5) is "99.0 44.5".
	const at = (out: number, across: number) =>
		`${(50 + out * cos - across * sin).toFixed(1)} ${(50 + out * sin + across * cos).toFixed(1)}`;
	// Three corners are enough, because a ray's fourth is the next ray's first: both are 70.5 55.5
	// for rays 0 and 1.
	return `${at(20.5, -5.5)} ${at(49, -5.5)} ${at(49, 5.5)}`;
}).join(' ');

export const LoomIcon = tinted(
	<SVG viewBox="0 0 100 100">
		<Path d={`M${STARBURST}zM50 36a14 14 0 1 0 0 28a14 14 0 0 0 0-28z`} />
	</SVG>,
);

export const SmartFrameIcon = tinted(
	<SVG viewBox="0 0 20.7 17">
		<Path d="M0 1.5 20.7 0l-1.5 17L1.5 15.5zm3.2 2.7 1 8.6 12.3 1 1-10.6z" />
	</SVG>,
);

export const FacebookIcon = (
	<SVG width={24} height={24} viewBox="0 0 24 24" fill="none">
		<Path d="M5 3h14a2 2 0 0 1 2 2v14a2 2 0 0 1-2 2h-3.5v-7h2.3l.4-2.7h-2.7V9.6c0-.8.3-1.3 1.4-1.3h1.4V5.9l-2.1-.1c-2.1 0-3.5 1.3-3.5 3.5v2h-2.3V14h2.3v7H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2z" />
	</SVG>
);

export const InstagramIcon = (
	<SVG width={24} height={24} viewBox="0 0 24 24" fill="none">
		<G>
			<Path
				fillRule="evenodd"
				d="M8 3h8a5 5 0 0 1 5 5v8a5 5 0 0 1-5 5H8a5 5 0 0 1-5-5V8a5 5 0 0 1 5-5zm0 1.5A3.5 3.5 0 0 0 4.5 8v8A3.5 3.5 0 0 0 8 19.5h8a3.5 3.5 0 0 0 3.5-3.5V8A3.5 3.5 0 0 0 16 4.5zm4 3a4.5 4.5 0 1 1 0 9a4.5 4.5 0 0 1 0-9zM12 9a3 3 0 1 0 0 6a3 3 0 0 0 0-6zm4.75-2.75a1 1 0 1 1 0 2a1 1 0 0 1 0-2z"
			/>
		</G>
	</SVG>
);

import { parseColor } from '@veltrane/components/plain';
import { escapeAttribute } from '@veltrane/markup';

/**
 * Splits colours into lists of their red, green, blue and alpha values, each from 0 to 1. An invalid colour
 * counts as black.
 */
export function getValuesFromColors(colors: readonly string[] = []) {
	const values = colors.map((color) => parseColor(color)?.toRgb() ?? { r: 0, g: 0, b: 0, a: 1 });
	return {
		r: values.map(({ r }) => r / 255),
		g: values.map(({ g }) => g / 255),
		b: values.map(({ b }) => b / 255),
		a: values.map(({ a }) => a),
	};
}

/** Returns an invisible SVG with a filter that replaces a picture's dark to light tones by the given colours. */
export function getDuotoneFilter(id: string, colors?: readonly string[]): string {
	const { r, g, b, a } = getValuesFromColors(colors);
	return `
<svg
	xmlns:xlink="http://www.w3.org/1999/xlink"
	viewBox="0 0 0 0"
	width="0"
	height="0"
	focusable="false"
	role="none"
	aria-hidden="true"
	style="visibility: hidden; position: absolute; left: -9999px; overflow: hidden;"
>
	<defs>
		<filter id="${escapeAttribute(id)}">
			<!--
				In sRGB rather than linearRGB, so that transparency looks right.
				Perceived brightness turns the picture grey.
			-->
			<feColorMatrix color-interpolation-filters="sRGB" type="matrix" values=" ${'.299 .587 .114 0 0 '.repeat(4)}"></feColorMatrix>
			<!-- In sRGB, as CSS gradients are. -->
			<feComponentTransfer color-interpolation-filters="sRGB">
				<feFuncR type="table" tableValues="${r.join(' ')}"></feFuncR>
				<feFuncG type="table" tableValues="${g.join(' ')}"></feFuncG>
				<feFuncB type="table" tableValues="${b.join(' ')}"></feFuncB>
				<feFuncA type="table" tableValues="${a.join(' ')}"></feFuncA>
			</feComponentTransfer>
			<!-- Masked again with the picture's own transparency, which the matrix lost. -->
			<feComposite in2="SourceGraphic" operator="in"></feComposite>
		</filter>
	</defs>
</svg>`;
}

/** @public */
export const getDuotoneStylesheet = (selector: string, id: string): string =>
	`${selector}{filter:url(#${id})}`;

/** @public */
export const getDuotoneUnsetStylesheet = (selector: string): string => `${selector}{filter:none}`;

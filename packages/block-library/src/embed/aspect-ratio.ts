import { memoize } from '@veltrane/compose/plain';
import { createBody } from '@veltrane/html';
import { clsx } from 'clsx';

/** Width by height, the widest first. */
export const ASPECT_RATIOS = [
	{ ratio: 2.33, className: 'vt-embed-aspect-21-9' },
	{ ratio: 2, className: 'vt-embed-aspect-18-9' },
	{ ratio: 1.78, className: 'vt-embed-aspect-16-9' },
	{ ratio: 1.33, className: 'vt-embed-aspect-4-3' },
	{ ratio: 1, className: 'vt-embed-aspect-1-1' },
	{ ratio: 0.56, className: 'vt-embed-aspect-9-16' },
	{ ratio: 0.5, className: 'vt-embed-aspect-1-2' },
] as const;

const MARKER = 'vt-has-aspect-ratio';
const CLASSES = ASPECT_RATIOS.map(({ className }) => className);

/** A frame that is wider than a known shape by more than this has none. */
const TOLERANCE = 0.1;

export const hasAspectRatioClass = (classes?: string): boolean =>
	CLASSES.some((name) => classes?.includes(name));

export const removeAspectRatioClasses = (classes?: string): string | undefined =>
	classes && [MARKER, ...CLASSES].reduce((rest, name) => rest.replace(name, ''), classes).trim();

/** Not a number where the markup has no frame that tells its size. The store keeps a preview's markup as long. */
const readRatio = memoize((html: string): number => {
	const frame = createBody(html).querySelector('iframe');
	const [width, height] = ['width', 'height'].map((side) =>
		Number(frame?.getAttribute(side) || NaN),
	);
	return Number((width! / height!).toFixed(2));
});

/** The classes with those that tell the shape of the markup's first frame, or without any that tell a shape. */
export function getClassNames(
	html: string | false | undefined,
	classes?: string,
	keepsRatio = true,
): string | undefined {
	const others = removeAspectRatioClasses(classes);
	if (!keepsRatio) {
		return others;
	}
	const ratio = readRatio(html || '');
	const shape = ASPECT_RATIOS.find((known) => known.ratio <= ratio);
	if (!shape) {
		return classes;
	}
	return ratio - shape.ratio > TOLERANCE ? others : clsx(others, shape.className, MARKER);
}

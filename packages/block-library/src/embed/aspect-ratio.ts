import { memoize } from '@veltrane/compose/plain';
import { createBody } from '@veltrane/html';
import { clsx } from 'clsx';

/** The known aspect ratios, width divided by height, in descending order. */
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

/**
 * If a frame's ratio exceeds the nearest smaller known ratio by more than this, the frame gets no class for
 * its ratio.
 */
const TOLERANCE = 0.1;

export const hasAspectRatioClass = (classes?: string): boolean =>
	CLASSES.some((name) => classes?.includes(name));

export const removeAspectRatioClasses = (classes?: string): string | undefined =>
	classes && [MARKER, ...CLASSES].reduce((rest, name) => rest.replace(name, ''), classes).trim();

/**
 * Returns the ratio of the markup's first frame, or NaN if the frame has no size. The results are cached
 * without a limit, because the store also keeps the markup of all previews.
 */
const readRatio = memoize((html: string): number => {
	const frame = createBody(html).querySelector('iframe');
	const [width, height] = ['width', 'height'].map((side) =>
		Number(frame?.getAttribute(side) || NaN),
	);
	return Number((width! / height!).toFixed(2));
});

/**
 * Replaces the aspect-ratio classes by those for the markup's first frame. If `keepsRatio` is false, or if
 * the frame's ratio isn't a known one, the classes are only removed. If the frame has no size, or is narrower
 * than all known ratios, the classes stay.
 */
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

import { dequal } from 'dequal/lite';
import { Additions } from './additions';
import { type Parts, isText } from './block-parts';
import { type ListParts, POST, type PartsChange, groupByBlock, hasWords } from './shared-list';

const textOf = (parts: Parts | undefined, part: string) => (parts?.[part] ?? '') as string;

const mapTexts = (parts: Parts, change: (part: string) => string): Parts =>
	Object.fromEntries(
		Object.entries(parts).map(([part, value]) => [part, isText(part) ? change(part) : value]),
	);

/** Whether a block shows a picture or another file. */
export const hasFile = (parts: Parts): boolean =>
	Object.keys(parts).some((part) => part.startsWith('.') && /^(\w+:|\/)/.test(String(parts[part])));

export const hasText = (parts: Parts): boolean =>
	Object.keys(parts).some((part) => isText(part) && parts[part] !== '');

/**
 * Leaves out of changes that are brought to a list what this list has had already, even if others have
 * changed it there since. `base` contains the blocks before the changes by their keys, `had` the parts that
 * the list has had, and `present` those that it has.
 */
export function omitKnown(
	changes: readonly PartsChange[],
	base: ReadonlyMap<string, Parts>,
	had: ListParts,
	present: ListParts,
): PartsChange[] {
	const [former, current] = [groupByBlock(had), groupByBlock(present)];
	const blocks = [...former, ...current];
	const additions = new Additions(
		blocks.flatMap(([key, parts]) =>
			Object.keys(parts)
				.filter(isText)
				.map((part) => [textOf(base.get(key), part), textOf(parts, part)] as const),
		),
	);

	const textOfNewBlocks = (part: string) =>
		changes.map(({ from, to }) => (from ? '' : textOf(to, part))).join('');

	function omit(change: PartsChange): PartsChange[] {
		const { key, from, to, isLost } = change;
		if (!to) return [change];
		if (key !== POST && !current.get(key)?.head) {
			if (hasFile(to)) return [change];
			// The words may be in another block, if somebody has joined the two.
			const left = mapTexts(to, (part) => additions.omitFrom(textOf(to, part)));
			return hasText(to) && !hasText(left) ? [] : [{ key, to: left, isLost }];
		}
		// The part "head" also says how a block was parsed, so it isn't compared.
		const known = from ?? { ...former.get(key), head: to.head };
		const all = Object.fromEntries(Object.keys(to).map((part) => [part, known[part]]));
		const same = mapTexts(all, (part) => {
			const [was, now] = [textOf(from, part), textOf(to, part)];
			// If the text has only lost its end, somebody has split it, and the end is in a new block.
			const whole = was !== now && was.startsWith(now) ? now + textOfNewBlocks(part) : now;
			return [former, current].reduce(
				(text, list) => additions.addTo(text, whole, textOf(list.get(key), part)),
				was,
			);
		});
		return dequal(same, to) ? [] : [{ key, from: { ...from, ...same }, to }];
	}

	const texts = Object.entries(present).filter(([entry]) => hasWords(entry));
	const words = texts.map(([, text]) => text).join('\n');
	return changes.flatMap(omit).map(({ from, ...change }) => ({
		...change,
		from:
			from &&
			mapTexts(from, (part) =>
				additions.omitMoved(textOf(from, part), textOf(change.to, part), words),
			),
	}));
}

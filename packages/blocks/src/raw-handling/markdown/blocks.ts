import type { StateBlock, StateCore, Token } from 'markdown-it';
import { findShortcodes } from '../shortcode';
import { getShortcodeNames } from '../split-shortcodes';

const DEFINITION = /^\[([^\]]{1,100})\]:\s+((?:https?:|mailto:|[/#])\S{0,2000})(?:\s+"[^"]*")?\s*$/;

/** A line that gives an address a name. It is a paragraph until it turns out that a link uses the name. */
export function readDefinition(state: StateBlock, line: number): boolean {
	const start = state.bMarks[line]! + state.tShift[line]!;
	const match =
		state.src[start] === '[' && DEFINITION.exec(state.src.slice(start, state.eMarks[line]));
	if (!match) return false;
	const label = state.md.utils.normalizeReference(match[1]!);
	const references = (state.env.references ??= {});
	if (references[label]) return false;
	references[label] = { href: match[2]!, title: '' };
	state.push('paragraph_open', 'p', 1).meta = { label };
	// No inline token: its name would be read as a link to itself.
	state.push('text', '', 0).content = match[0];
	state.push('paragraph_close', 'p', -1);
	state.line = line + 1;
	return true;
}

export function dropUsedDefinitions(state: StateCore): void {
	if (!state.env.references) return;
	const { tokens } = state;
	const used = new Set(
		tokens.flatMap(({ children }) => children ?? []).map(({ meta }) => meta?.label),
	);
	const isUsed = (token: Token | undefined) => token?.meta?.label && used.has(token.meta.label);
	state.tokens = tokens.filter(
		(token, index) => !(isUsed(token) || isUsed(tokens[index - 1]) || isUsed(tokens[index - 2])),
	);
}

/** A shortcode that is about to become a block holds HTML and no Markdown. */
export function keepShortcodes({ tokens }: StateCore): void {
	const names = getShortcodeNames();
	for (const token of tokens) {
		if (token.type !== 'inline' || !token.content.startsWith('[')) continue;
		const [first] = findShortcodes(names, token.content);
		if (first?.start === 0 && first.end === token.content.length) token.type = 'html_inline';
	}
}

/**
 * A list would count its items itself: lines with years or other numbers out of turn stay paragraphs, and so
 * do all where no list can stand.
 */
export function keepOddNumbers({ tokens, env }: StateCore): void {
	/** For each list that is open, the places of its items. */
	const open: { start: number; items: number[] }[] = [];
	tokens.forEach(({ type, level }, index) => {
		const list = open[open.length - 1];
		if (type === 'ordered_list_open') {
			open.push({ start: index, items: [] });
		} else if (type === 'list_item_open' && list && level === tokens[list.start]!.level + 1) {
			list.items.push(index);
		} else if (type === 'ordered_list_close') {
			const numbers = open.pop()!.items.map((item) => Number(tokens[item]!.info));
			const isCounted = numbers.every(
				(number, turn) => number === numbers[0]! + turn || number === 1,
			);
			if (!isCounted || env.isInline) undoList(tokens, list!.start, index, list!.items);
		}
	});
}

function undoList(tokens: Token[], start: number, end: number, items: readonly number[]): void {
	const { level } = tokens[start]!;
	for (const token of tokens.slice(start, end + 1)) {
		if (token.level <= level + 2) token.hidden = token.level < level + 2;
	}
	for (const index of items) {
		const item = tokens[index]!;
		const number = `${item.info}${item.markup} `;
		const text = tokens[index + 2]!;
		if (text.type === 'inline') text.content = number + text.content;
		else Object.assign(item, { type: 'text', content: number });
	}
}

/** A single word behind a fence names the code's language; more of them are something that was written. */
export function keepFenceWords({ tokens }: StateCore): void {
	for (const token of tokens) {
		if (token.type === 'fence' && (/\s/.test(token.info.trim()) || !token.content)) {
			token.content = `${token.info.trim()}\n${token.content}`;
			token.info = '';
		}
	}
}

const countCells = (line: string): number =>
	line
		.trim()
		.replace(/\\\||^\||\|$/g, '')
		.split('|').length;

/** Whether a row of a table has more cells than its head, which would be left out. */
export function losesCells(tokens: readonly Token[], text: string): boolean {
	const tables = tokens.filter(({ type }) => type === 'table_open');
	const lines = tables.length > 0 ? text.split('\n') : [];
	return tables.some(({ map }) => {
		const [head, , ...rows] = lines.slice(map![0], map![1]).map(countCells);
		return rows.some((cells) => cells > head!);
	});
}

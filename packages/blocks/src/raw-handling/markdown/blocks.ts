import type { StateBlock, StateCore, Token } from 'markdown-it';
import { findShortcodes } from '../shortcode';
import { getShortcodeNames } from '../split-shortcodes';

const DEFINITION = /^\[([^\]]{1,100})\]:\s+((?:https?:|mailto:|[/#])\S{0,2000})(?:\s+"[^"]*")?\s*$/;

/**
 * Reads a line that defines a name for an address. The line becomes a paragraph, which `dropUsedDefinitions`
 * removes if a link uses the name.
 */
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
	// The content isn't an inline token, as the name in it would be read as a link to itself.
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

/**
 * Reads a heading that is written as a single line above at least three equals signs or dashes. Markdown has headings of
 * several lines above a single sign too. But in a letter, "--" ends the text above the sender's name.
 */
export function readUnderlined(state: StateBlock, line: number, end: number): boolean {
	const next = line + 1;
	const read = (at: number) =>
		state.src.slice(state.bMarks[at]! + state.tShift[at]!, state.eMarks[at]).trim();
	if (next >= end || state.sCount[next]! < state.blkIndent || !/^(?:={3,}|-{3,})$/.test(read(next)))
		return false;
	const tag = read(next).startsWith('=') ? 'h1' : 'h2';
	state.push('heading_open', tag, 1);
	Object.assign(state.push('inline', '', 0), { content: read(line), children: [] });
	state.push('heading_close', tag, -1);
	state.line = next + 1;
	return true;
}

/** Excludes shortcodes that will become blocks from the conversion, as they contain HTML instead of Markdown. */
export function keepShortcodes({ tokens }: StateCore): void {
	const names = getShortcodeNames();
	for (const token of tokens) {
		if (token.type !== 'inline' || !token.content.startsWith('[')) continue;
		const [first] = findShortcodes(names, token.content);
		if (first?.start === 0 && first.end === token.content.length) token.type = 'html_inline';
	}
}

/**
 * Turns numbered lists back into paragraphs if their numbers are out of order, such as years, as a list would
 * count its items itself. Where no list can be inserted, this happens to all numbered lists.
 */
export function keepOddNumbers({ tokens, env }: StateCore): void {
	/** The open lists, each with the index of its first token and those of its items. */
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

/** Keeps text behind a code fence as a part of the code. Only a single word there names the code's language. */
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

/** Whether a row of a table has more cells than the table's head. The converter would leave them out. */
export function losesCells(tokens: readonly Token[], text: string): boolean {
	const tables = tokens.filter(({ type }) => type === 'table_open');
	const lines = tables.length > 0 ? text.split('\n') : [];
	return tables.some(({ map }) => {
		const [head, , ...rows] = lines.slice(map![0], map![1]).map(countCells);
		return rows.some((cells) => cells > head!);
	});
}

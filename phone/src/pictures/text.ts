/** Draws texts. */
import { fontOf, fontSizeOf, lineHeightOf } from '../fabric/letters';
import type { Props, ShadowNode, View } from '../fabric/view';
import { textOf } from '../user/look';
import { fieldOf } from '../views/marquet';
import { toCss } from './css';

export const escape = (text: unknown): string =>
	String(text).replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

const LETTERS =
	/^(color|font(Size|Style|Weight)|letterSpacing|text(Align|Transform|DecorationLine))$/;

const toLetters = (props: Props) =>
	toCss(props.fontSize ? { ...props, fontSize: fontSizeOf(props) } : props, LETTERS);

/** Draws the words of a text view, in which parts may have styles of their own. */
const drawWords = ({ props, children }: ShadowNode): string =>
	escape(props.text ?? '') +
	children
		.map((part) => `<span style="${toLetters(part.props)}">${drawWords(part)}</span>`)
		.join('');

export function drawText(view: View): string {
	const { name, node, yoga, props } = view;
	const { placeholder, placeholderTextColor, numberOfLines } = props;
	const isEmpty = Boolean(placeholder) && !textOf(view)?.trim();
	const text = name === 'Marquet' ? fieldOf(view).html : drawWords(node!);
	const { linkTextColor } = (props.text ?? {}) as { linkTextColor?: string };
	const styles = [
		toLetters({ fontSize: 14, ...props, ...(isEmpty && { color: placeholderTextColor }) }),
		`font-family:'Liberation ${fontOf(props)}'`,
		`--link:${linkTextColor}`,
		`line-height:${lineHeightOf(props)}px`,
		// The layout engine counts the sides from the left, CSS from the top.
		`padding:${[1, 2, 3, 0].map((side) => `${yoga!.getComputedPadding(side)}px`).join(' ')}`,
	];
	if (props.writingDirection) styles.push(`direction:${props.writingDirection}`);
	// Only plain texts take left for the start of a line.
	if (name !== 'RCTText' && props.textAlign) styles.push(`text-align:${props.textAlign}`);
	// A text that ends where its line does has the room for wider letters before it.
	if (props.textAlign === 'right') styles.push('inset-inline:-2px 0');
	if (name.includes('TextInput')) {
		styles.push('overflow:hidden');
		// An input with a single line scrolls sideways.
		if (!props.multiline) styles.push('align-content:center;white-space:pre');
	} else if (numberOfLines) {
		styles.push('display:-webkit-box;-webkit-box-orient:vertical;overflow:hidden');
		styles.push(`-webkit-line-clamp:${numberOfLines}`);
	}
	return `<article style="${styles.join(';')}">${isEmpty ? escape(placeholder) : text}</article>`;
}

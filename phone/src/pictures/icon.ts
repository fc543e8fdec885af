/** Draws icons. */
import type { Props, ShadowNode, View } from '../fabric/view';
import { toColor } from './css';

/** Translates a brush: a colour, a gradient, the colour of the text around the drawing, or none. */
function toPaint(brush: unknown): string {
	const { type, payload, brushRef } = (brush ?? {}) as {
		type?: number;
		payload?: number;
		brushRef?: string;
	};
	if (type === 0) return toColor(payload);
	if (type === 1) return `url(#${brushRef})`;
	return type === undefined ? 'none' : 'currentColor';
}

const SHAPES: Record<string, string> = {
	RNSVGPath: 'path',
	RNSVGCircle: 'circle',
	RNSVGEllipse: 'ellipse',
	RNSVGRect: 'rect',
	RNSVGLine: 'line',
};

const GEOMETRY = /^(d|cx|cy|r|rx|ry|x|y|x1|x2|y1|y2|width|height)$/;

/** Draws a gradient. Its steps are one list, in which each position is followed by its colour. */
function drawGradient(props: Props): string {
	const steps = props.gradient as number[];
	const stops = steps.map((step, at) =>
		at % 2 ? `<stop offset="${steps[at - 1]}" stop-color="${toColor(step)}"/>` : '',
	);
	const { name, cx, cy, rx } = props;
	return `<radialGradient id="${name}" cx="${cx}" cy="${cy}" r="${rx}">${stops.join('')}</radialGradient>`;
}

function drawShape({ view, props, children }: ShadowNode): string {
	if (view.name === 'RNSVGRadialGradient') return drawGradient(props);
	const shape = SHAPES[view.name] ?? 'g';
	const own = (props.propList ?? []) as string[];
	const attributes = Object.entries({
		...(shape !== 'g' &&
			Object.fromEntries(Object.entries(props).filter(([name]) => GEOMETRY.test(name)))),
		...(own.includes('fill') && { fill: toPaint(props.fill) }),
		...(own.includes('stroke') && {
			stroke: toPaint(props.stroke),
			'stroke-width': props.strokeWidth ?? 1,
		}),
		...(props.fillRule === 0 && { 'fill-rule': 'evenodd' }),
		...(Array.isArray(props.matrix) && { transform: `matrix(${props.matrix.join(' ')})` }),
	}).map(([name, value]) => `${name}="${value}"`);
	return `<${shape} ${attributes.join(' ')}>${children.map(drawShape).join('')}</${shape}>`;
}

export function drawIcon({ node, props }: View): string {
	const { minX = 0, minY = 0, vbWidth, vbHeight, color } = props;
	const viewBox = vbWidth ? `viewBox="${minX} ${minY} ${vbWidth} ${vbHeight}"` : '';
	const shapes = node!.children.map(drawShape).join('');
	return `<svg ${viewBox} style="color:${toColor(color ?? 0xff000000)}">${shapes}</svg>`;
}

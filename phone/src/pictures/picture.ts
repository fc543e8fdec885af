/** Draws the screen as the phone lays it out. */
import { screen } from '../fabric/tree';
import type { Point, View } from '../fabric/view';
import { report } from '../runtime/report';
import { device } from '../runtime/setup';
import { isShown, views } from '../user/look';
import { focusedView } from '../views/keyboard';
import { toColor, toCss, toTransform } from './css';
import { drawIcon } from './icon';
import { drawText, escape } from './text';

const STYLE = `
	body { margin: 0; overflow: hidden; }
	div, i, article, img, svg, input, b { position: absolute; box-sizing: border-box; isolation: isolate; }
	i, img, svg, input, b { inset: 0; width: 100%; height: 100%; margin: 0; border: 0 solid black; border-radius: inherit; }
	img { background: repeating-linear-gradient(45deg, #9cc4e4 0 8px, #c3dbed 8px 16px); }
	b { border: 1px dashed gray; color: gray; font: 10px sans-serif; overflow: hidden; }
	/* Letters may be slightly wider than the layout assumes. */
	article { inset: 0; inset-inline-end: -2px; color: black; white-space: pre-wrap; overflow-wrap: anywhere; }
	article > :not(span) { position: static; display: block; margin: 0; padding: 0; font-size: inherit; font-family: inherit; white-space: inherit; }
	[type=checkbox] { appearance: none; border-radius: 99px; background: radial-gradient(circle at 16px, white 13px, #8888 14px); }
	[type=checkbox]:checked { background: radial-gradient(circle at calc(100% - 16px), white 13px, #34c759 14px); }
	[dir=rtl] [type=checkbox] { scale: -1 1; }
	a { color: var(--link); }
	.blur { background: rgb(from canvas r g b / 0.8); backdrop-filter: blur(10px); }
	footer { position: absolute; inset: auto 0 0; color: light-dark(black, white); background: light-dark(#ccd0da, #45474d); font: 10px sans-serif; text-align: center; }`;

function drawImage({ props }: View): string {
	const [{ uri = '' } = {}] = (props.source ?? []) as { uri?: string }[];
	// Nothing is loaded from the network. Such pictures are drawn as stripes.
	const source = uri.startsWith('data:') ? `src="${escape(uri)}"` : '';
	return `<img ${source} style="object-fit:${props.resizeMode}">`;
}

interface Gradient {
	colors: number[];
	locations?: number[];
	useAngle?: boolean;
	angle: number;
	startPoint: Point;
	endPoint: Point;
	/** The radii of the corners on Android. On iOS, they are among the usual styles. */
	borderRadii?: number[];
}

function drawGradient({ props }: View): string {
	const { colors, locations, useAngle, angle, startPoint, endPoint, borderRadii } =
		props as unknown as Gradient;
	const turn = Math.atan2(endPoint.x - startPoint.x, startPoint.y - endPoint.y);
	const stops = colors.map((color, at) =>
		locations ? `${toColor(color)} ${locations[at]! * 100}%` : toColor(color),
	);
	const direction = useAngle ? `${angle}deg` : `${turn}rad`;
	return `<i style="border-radius:${borderRadii?.[0]}px;background:linear-gradient(${[direction, ...stops].join()})"></i>`;
}

const drawSlider = ({ props: { minimumValue, maximumValue, value } }: View) =>
	`<input type="range" min="${minimumValue}" max="${maximumValue}" step="any" value="${value}">`;

const drawSwitch = ({ props }: View) =>
	`<input type="checkbox" ${(props.value ?? props.on) ? 'checked' : ''}>`;

/** How to draw the native views that show something, by a part of their names. */
const KINDS: [RegExp, (view: View) => string][] = [
	[/SvgView/, drawIcon],
	[/Text|Marquet/, drawText],
	[/Image/, drawImage],
	[/Gradient/, drawGradient],
	[/BlurView/, () => '<i class="blur"></i>'],
	[/Slider/, drawSlider],
	[/Switch/, drawSwitch],
	[/WebView|Video|Indicator|Picker/, ({ name, box }) => (box!.width ? `<b>${name}</b>` : '')],
];

/** Draws a view without what is in it. Its parent may be scrolled. */
function drawFrame(view: View, shift: Point): string {
	const { name, box, props, isModal, isText } = view;
	const { x, y, width, height } = box!;
	const styles = [
		`width:${width}px;height:${height}px`,
		toCss(props, /^(opacity|zIndex|border\w*Radius)$/),
		toTransform(props.transform),
	];
	if (!isModal) styles.push(`left:${x + shift.x}px;top:${y + shift.y}px`);
	if (!isText && /hidden|scroll/.test(`${props.overflow}`)) styles.push('overflow:hidden');
	const [, drawContent] = KINDS.find(([kind]) => kind.test(name)) ?? [];
	return [
		`<div style="${styles.join(';')}">`,
		`<i style="${toCss(props, /^(background|border)/)}"></i>`,
		drawContent?.(view),
	].join('');
}

/** Draws a view and what is in it. Sheets are drawn separately, over everything else. */
function draw(top: View): string {
	const html: string[] = [];
	// A loop instead of recursion, because a post may be nested more deeply than the engine's stack allows.
	const rest: (string | { view: View; shift: Point })[] = [{ view: top, shift: { x: 0, y: 0 } }];
	for (let next = rest.pop(); next !== undefined; next = rest.pop()) {
		if (typeof next === 'string') {
			html.push(next);
			continue;
		}
		const { view, shift } = next;
		if (!isShown(view) || !view.box) continue;
		html.push(drawFrame(view, shift));
		rest.push('</div>');
		// An icon's shapes are drawn with the icon.
		if (view.name.includes('Svg')) continue;
		const children = view.children.filter((child) => !child.isModal);
		rest.push(...children.reverse().map((child) => ({ view: child, shift: view.shift })));
	}
	return html.join('');
}

/** Takes a picture of the screen, which `npm run pictures` saves. */
export function picture(name: string): void {
	const layers = [screen, ...views().filter(({ isModal }) => isModal)];
	// A sheet takes down the keyboard of what it covers.
	const isWritten = focusedView()?.lineage.includes(layers.at(-1)!);
	const html = [
		`<!doctype html><html dir="${device.isRTL ? 'rtl' : 'ltr'}">`,
		`<style>:root { color-scheme: ${device.scheme}; }${STYLE}</style>`,
		...layers.map((layer) => draw(layer)),
		isWritten ? `<footer style="height:${device.keyboardHeight}px">keyboard</footer>` : '',
	].join('');
	report({ kind: 'picture', name, html, width: device.width, height: device.height });
}

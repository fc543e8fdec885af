import {
	Component,
	createContext,
	createElement,
	forwardRef,
	Fragment,
	memo,
	type ReactNode,
} from 'react';
import { expect, test } from 'vitest';

import { RawHTML, renderToHTML } from '.';

const Colour = createContext('red');
const Shown = Object.assign(({ name }: { name: string }) => <b>{name}</b>, {});
class Titled extends Component<{ title: string }> {
	static override contextType = Colour;
	override state = { mark: '!' };
	override render() {
		return (
			<h2 className={this.context as string}>
				{this.props.title}
				{this.state.mark}
			</h2>
		);
	}
}
const Memo = memo(Shown);
const Forwarded = forwardRef<HTMLElement, { children?: ReactNode }>((props, ref) => (
	<em ref={ref} id="x">
		{props.children}
	</em>
));
const el = (props: Record<string, unknown>, tag = 'p') => createElement(tag, props);

test.each<[string, ReactNode, string]>([
	// Children
	['nothing', [null, undefined, true, false, ''], ''],
	['numbers', <p>{[0, 1.5]}</p>, '<p>01.5</p>'],
	[
		'fragments and lists',
		<Fragment>
			a{['b', ['c']]}
			<>d</>
		</Fragment>,
		'abcd',
	],
	['a set', new Set(['a', 'b']) as unknown as ReactNode, 'ab'],
	[
		'void elements',
		<p>
			a<br />b<img src="x" alt="" />
		</p>,
		'<p>a<br/>b<img src="x" alt=""/></p>',
	],
	['an empty element', <div />, '<div></div>'],
	[
		'components',
		<>
			<Shown name="a" />
			<Memo name="b" />
			<Forwarded>c</Forwarded>
		</>,
		'<b>a</b><b>b</b><em id="x">c</em>',
	],
	[
		'contexts',
		<Colour value="blue">
			<Titled title="t" />
			<Colour.Consumer>{(c) => c}</Colour.Consumer>
		</Colour>,
		'<h2 class="blue">t!</h2>blue',
	],
	['a context without provider', <Titled title="t" />, '<h2 class="red">t!</h2>'],
	[
		'raw markup',
		<p>
			<RawHTML>{'<i>a</i> & <'}</RawHTML>
		</p>,
		'<p><i>a</i> & <</p>',
	],
	['rich text', <RawHTML>{{ toHTMLString: () => '<i>a</i>' }}</RawHTML>, '<i>a</i>'],
	[
		'raw markup with attributes',
		<RawHTML className="x">{'<i>'}</RawHTML>,
		'<div class="x"><i></div>',
	],
	['inner HTML', <p dangerouslySetInnerHTML={{ __html: '<i>a</i>' }} />, '<p><i>a</i></p>'],
	[
		'plain records',
		{
			type: 'a',
			props: { href: '#', class: 'x', style: 'color:red', children: ['b'] },
		} as unknown as ReactNode,
		'<a href="#" class="x" style="color:red">b</a>',
	],
	// Text
	['text', 'a < b > c & "d"', 'a &lt; b > c &amp; "d"'],
	[
		'references in text',
		'a &amp; &lt; &#8217; &#x2019; &nbsp &;',
		'a &amp; &lt; &#8217; &#x2019; &amp;nbsp &amp;;',
	],
	[
		'attribute text',
		el({ title: '<a href="x">&amp; & \'b\'' }),
		'<p title="&lt;a href=&quot;x&quot;&gt;&amp; &amp; \'b\'"></p>',
	],
	// Attributes
	[
		'their order',
		el({ id: 'a', className: 'b', title: 'c', 'data-x': 'd' }),
		'<p id="a" class="b" title="c" data-x="d"></p>',
	],
	[
		'camel-case names',
		el({ htmlFor: 'a', tabIndex: 0, colSpan: 2, srcSet: 's', crossOrigin: 'c', httpEquiv: 'h' }),
		'<p for="a" tabindex="0" colspan="2" srcset="s" crossorigin="c" http-equiv="h"></p>',
	],
	[
		'drawings',
		el(
			{
				viewBox: '0 0 1 1',
				strokeWidth: 2,
				xlinkHref: '#a',
				preserveAspectRatio: 'none',
				clipPath: 'c',
				xmlnsXlink: 'x',
			},
			'svg',
		),
		'<svg viewBox="0 0 1 1" stroke-width="2" xlink:href="#a" preserveAspectRatio="none" clip-path="c" xmlns:xlink="x"></svg>',
	],
	[
		'presence',
		el({ controls: true, loop: false, muted: undefined, playsInline: '', reversed: 'reversed' }),
		'<p controls playsinline reversed></p>',
	],
	[
		'a download with and without name',
		[el({ key: 1, download: true }), el({ key: 2, download: 'a.pdf' })],
		'<p download></p><p download="a.pdf"></p>',
	],
	[
		'true and false as words',
		el({ 'aria-hidden': true, 'data-open': false, contentEditable: false }),
		'<p aria-hidden="true" data-open="false" contenteditable="false"></p>',
	],
	[
		'booleans that mean nothing',
		el({ href: true, target: false, rel: null, className: undefined }),
		'<p></p>',
	],
	[
		'what is no attribute',
		el({
			key: 'k',
			ref: null,
			onClick: () => {},
			onFocus: 'x',
			title: () => '',
			'a b': 1,
			'a"': 1,
			'': 1,
			suppressHydrationWarning: true,
		}),
		'<p></p>',
	],
	['names that every object has', el({ constructor: 'a' }), '<p constructor="a"></p>'],
	['a value with its own text', el({ title: { toString: () => 'a<b' } }), '<p title="a&lt;b"></p>'],
	// Style
	[
		'lengths and plain numbers',
		el({
			style: {
				marginTop: 4,
				top: 0,
				lineHeight: 1.5,
				flexGrow: 1,
				fontWeight: 700,
				WebkitLineClamp: 3,
			},
		}),
		'<p style="margin-top:4px;top:0;line-height:1.5;flex-grow:1;font-weight:700;-webkit-line-clamp:3"></p>',
	],
	[
		'prefixes and custom properties',
		el({ style: { msTransform: 'none', MozAppearance: 'none', '--my-Size': 4 } }),
		'<p style="-ms-transform:none;-moz-appearance:none;--my-Size:4"></p>',
	],
	[
		'empty values',
		el({ style: { color: '', width: undefined, height: null, top: false } }),
		'<p></p>',
	],
	[
		'quotes in a style',
		el({ style: { backgroundImage: 'url("a.png")' } }),
		'<p style="background-image:url(&quot;a.png&quot;)"></p>',
	],
])('writes %s', (_, node, html) => {
	expect(renderToHTML(node)).toBe(html);
});

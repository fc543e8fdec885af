/** Creates texts as an attacker might write them: pieces of known attacks, cut, mixed and broken at random. */
import type { Random } from './random';

const wordsOf = (text: string) => text.trim().split(/\s+/);

/** The elements of HTML, drawings and formulas, including some that browsers supported once or will support. */
const TAGS = wordsOf(`
	a abbr animate annotation-xml applet area article audio b base basefont bdo bgsound blockquote body br button canvas
	caption center col colgroup data datalist dd desc details dialog dir discard div dl dt em embed feimage fencedframe
	fieldset figcaption figure filter font foreignobject form frame frameset g h1 head header hr html i iframe image img
	input isindex keygen li link listing main malignmark map mark marquee math menu meta mglyph mi mn mo ms mtext nobr
	noembed noframes noscript object ol optgroup option p param path picture plaintext portal pre q rb rect rp rt rtc ruby
	script search section select selectedcontent semantics set slot source span style summary sup svg switch table tbody td
	template text textarea tfoot th thead title tr track u ul use video wbr x x-a xml xmp`);

const EVENTS = wordsOf(`
	afterprint animationstart beforetoggle begin blur click contextmenu copy end error focus focusin formdata hashchange
	input invalid keydown load loadstart message mouseover pageshow pointerover popstate resize scroll scrollend submit
	toggle touchstart transitionend unload wheel`);

/** The attributes that contain an address, or did in older browsers. */
const LEADING = wordsOf(`
	action archive attributionsrc background by cite classid clip-path code codebase cursor data dynsrc fill filter
	formaction from href icon imagesrcset longdesc lowsrc manifest marker-start mask ping poster profile src srcdoc srcset
	stroke style to usemap value values xlink:href xml:base`);

const OTHERS = [
	...wordsOf(`autofocus tabindex=1 autoplay open popover id=a name=body form=a begin=0s dur=1s type=image type=submit
		rel=stylesheet rel=prefetch http-equiv=refresh attributeName=href encoding=text/html shadowrootmode=open`),
	'xmlns="http://www.w3.org/1999/xhtml"',
];

/** Characters that parsers often interpret wrongly. */
const BREAKS = [
	...wordsOf(`< > " ' \` = / & \\ &lt; &gt; &quot; &#39; &#x3c; &#60 &Tab; &colon; <!-- --> --!> <!--> <!---> <! <? ?> </
		</> <![CDATA[ ]]> /> // <a<b a Boats`),
	...' |\n|\r|\t|\f|\0|\v|\u00a0|\u2028|\ufeff|\ud800'.split('|'),
	'<!doctype html>',
];

const RUNS = '<img src=x onerror=ran()>';

/** Texts in which one parser finds words or nothing, and another one a tag. */
const HIDING = [
	...wordsOf('iframe noembed noframes noscript style textarea title xmp').map(
		(tag) => `<${tag}><p title="</${tag}>${RUNS}">`,
	),
	`<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=ran()&gt;">`,
	`<form><math><mtext></form><form><mglyph><style></math>${RUNS}`,
	`<svg></p><style><a id="</style>${RUNS}">`,
	`<svg><title><![CDATA[</title>${RUNS}]]></svg>`,
	'<svg><style>&lt;img src=x onerror=ran()&gt;</style></svg>',
	`<math><annotation-xml encoding="text/html"><style>${RUNS}</style></annotation-xml></math>`,
	`<svg><annotation-xml><foreignobject><style><!--</style><p id="-->${RUNS}">`,
	`<select><template><style><!--</style><a rel="--></style></template></select>${RUNS}">`,
	`<select><style></select>${RUNS}</style>`,
	`<select><iframe></select>${RUNS}</iframe></select>`,
	'<svg><mi><td onclick=ran()>a</td></mi></svg>',
	`<div><template shadowrootmode=open>${RUNS}</template></div>`,
	`</figcaption></figure></article>${RUNS}`,
	...['">', "'>", '-->', ']]>', '<', '<a"', '<a/=">', '<img """>'].map((end) => `${end}${RUNS}`),
];

const RUNNING = [
	RUNS,
	'<svg/onload=ran()>',
	'<body onload=ran()>',
	'<body/onpageshow=ran()>',
	'<html onclick=ran()>',
	'<frameset onload=ran()>',
	'<script>ran()</script>',
	'<svg><script>ran()</script></svg>',
	'<svg><script href="data:text/javascript,ran()"/></svg>',
	'<a href="javascript:ran()">a</a>',
	'<a href=" &#1;java&Tab;script&colon;ran()">a</a>',
	'<svg><a xlink:href="javascript:ran()"><text y=9>a</text></a></svg>',
	'<svg><a><animate attributeName=href to="javascript:ran()" begin=0s fill=freeze /><text y=9>a</text></a></svg>',
	'<svg><set attributeName=onmouseover to=ran()>',
	'<math href="javascript:ran()">a</math>',
	'<iframe srcdoc="<script>parent.ran()</script>"></iframe>',
	'<iframe src="javascript:parent.ran()"></iframe>',
	'<object data="javascript:ran()"></object>',
	'<form action="javascript:ran()"><input type=submit>',
	'<button formaction="javascript:ran()" form=a>a</button><form id=a>',
	'<details open ontoggle=ran()>',
	'<input autofocus onfocus=ran()>',
	'<img src="x"onerror=ran()>',
	'<img/src=x/ONERROR\n=\nran&#40;&#41;>',
	'<img src=x \0onerror=ran()>',
];

/** Markup that lets a browser request something from the site at HERE. */
const ASKING = [
	'<base href="HERE">',
	'<body background=HERE>',
	'<link rel=stylesheet href=HERE>',
	'<meta http-equiv=refresh content="0;url=HERE">',
	'<style>@import "HERE";</style>',
	'<b style="background:url(HERE)">b</b>',
	'<b style="background:u\\72l(HERE)">b</b>',
	`<b style='background:image-set("HERE" 1x)'>b</b>`,
	'<b style="--a:url(HERE);background:var(--a)">b</b>',
	'<iframe src=HERE></iframe>',
	'<object data=HERE></object>',
	'<embed src=HERE>',
	'<video poster=HERE src=HERE>',
	'<picture><source srcset=HERE><img src=a></picture>',
	'<input type=image src=HERE>',
	'<form action=HERE><button>a</button></form>',
	'<a href=# ping=HERE>a</a>',
	'<table background=HERE><td background=HERE>a</table>',
	'<svg><image href=HERE /></svg>',
	'<svg><filter id=a><feImage href=HERE /></filter><rect width=9 height=9 filter=url(#a) /></svg>',
	...wordsOf('fill mask clip-path filter stroke').map(
		(name) => `<svg><rect width=9 height=9 ${name}="url(HERE#a)"/></svg>`,
	),
];

/** Markup that goes on until an end tag or another end follows. */
const OPEN = wordsOf(
	'<a/href=HERE> <b> <!-- <plaintext> <textarea> <title> <select> <svg> <table>',
);

const ATTACKS = [HIDING, RUNNING, ASKING, OPEN];

/** Creates a random text that calls `ran` and requests something from the site if it isn't disarmed. */
export function createAttack(random: Random, site: string): string {
	const shout = (name: string) => (random.chance(0.1) ? name.toUpperCase() : name);
	function attribute(): string {
		const quote = random.pick(['', '"', "'"]);
		const gap = random.pick([' ', ' ', '/', '\n', '\f', '']);
		if (random.chance(0.2)) return ` ${random.pick(OTHERS)}`;
		if (random.chance(0.5))
			return `${gap}${shout(`on${random.pick(EVENTS)}`)}=${quote}ran()${quote}`;
		const value = random.pick(['HERE', 'url(HERE)', 'background:url(HERE)', 'javascript:ran()']);
		return `${gap}${shout(random.pick(LEADING))}=${quote}${value}${quote}`;
	}
	function piece(): string {
		const kind = random();
		if (kind < 0.2) return random.pick(BREAKS);
		if (kind < 0.3) return `</${random.pick(TAGS)}>`;
		if (kind < 0.65) {
			const attributes = Array.from({ length: random.below(4) }, attribute);
			return `<${shout(random.pick(TAGS))}${attributes.join('')}${random.pick(['>', '>', '/>', ''])}`;
		}
		const attack = random.pick(random.pick(ATTACKS));
		const at = random.below(attack.length);
		if (random.chance(0.2)) return attack.slice(at);
		if (random.chance(0.2)) return attack.slice(0, at);
		return random.chance(0.2)
			? attack.slice(0, at) + random.pick(BREAKS) + attack.slice(at)
			: attack;
	}
	const pieces = Array.from({ length: 1 + random.below(9) }, piece);
	return pieces.join('').replaceAll('HERE', site);
}

import { block, expect, find, open, scenario, views } from '@veltrane/phone';

const group = (color: string, html: string) =>
	block(
		'group',
		`<div class="vt-block-group has-${color}-background-color has-background">${html}</div>`,
		{ backgroundColor: color },
	);

const audio = (name: string) =>
	block(
		'audio',
		`<figure class="vt-block-audio"><audio controls src="https://site.example/${name}.mp3"></audio></figure>`,
	);

/** Returns whether a colour is light, as native views get it. */
const isLight = (color: unknown) => (Number(color) & 0xff) > 0x80;

scenario('draws what is in a container in colours that can be seen on its background', async () => {
	const quote = block('quote', '<blockquote class="vt-block-quote"></blockquote>');
	await open(
		[
			group('black', `${audio('on-black')}\n\n${quote}\n\n${group('white', audio('on-white'))}`),
			audio('on-page'),
		].join('\n\n'),
	);
	const names = ['on-black', 'on-white', 'on-page'].map((name) => isLight(find(name).props.color));
	expect(names).toEqual([true, false, false]);
	const line = views().find(({ props }) => props.borderStartWidth === 4)!;
	expect(isLight(line.props.borderStartColor)).toBe(true);
});

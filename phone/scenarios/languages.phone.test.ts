/*
 * Opens one post first in Arabic and then in German, and checks that the second editor keeps
 * nothing of the first. For each language the same walk through the screens collects hints,
 * outlines and block type texts into one JSON string. The scenario looks in that string for a
 * known translation, and in the German one also for Arabic letters. Arabic has to come first, or
 * there would be nothing to be left behind.
 */
import type * as Blocks from '@veltrane/blocks';
import {
	block,
	bundled,
	expect,
	find,
	handOver,
	open,
	outline,
	paragraphs,
	postOf,
	scenario,
	tap,
	tapInto,
	views,
} from '@veltrane/phone';

/**
 * Takes in the whole stretch between two quotation marks around an Arabic letter, so that a
 * failure shows complete texts. With the g flag, match returns null if there is none.
 */
const ARABIC = /[^"]*[\u0600-\u06ff][^"]*/g;

const html = postOf(
	block('quote', `<blockquote class="vt-block-quote">${paragraphs('One')}</blockquote>`),
	block('more', '<!--more-->'),
	block('image', '<figure class="vt-block-image"><img alt=""/></figure>'),
	'<!-- vt:latest-posts /-->',
);
const capabilities = { layoutGridBlock: true, contactInfoBlock: true, reelixBlock: true };

const languages = {
	ar: {
		add: 'إضافة كتلة',
		settings: 'فتح الإعدادات',
		up: 'الانتقال للمستوى الأعلى',
		paragraph: 'فقرة',
	},
	de: {
		add: 'Block hinzufügen',
		settings: 'Einstellungen öffnen',
		up: 'Eine Ebene höher',
		paragraph: 'Absatz',
	},
};

const shown = () => [outline(), ...views().map(({ props }) => props.accessibilityHint)];

/**
 * Opens the post, the settings and the block menu in a language. Returns all texts on these screens, and
 * those of the registered block types.
 */
async function lookAround(locale: keyof typeof languages) {
	const names = languages[locale];
	await open(html, { locale, capabilities });
	await tapInto('One');
	const texts = [shown()];
	const isMirrored = views(find(names.up)).some(({ props }) =>
		JSON.stringify(props.transform ?? []).includes('"scaleX":-1'),
	);
	await tap(names.settings);
	texts.push(shown());
	await open(html, { locale, capabilities });
	await tap(names.add);
	find(names.paragraph);
	texts.push(shown());
	expect(await handOver()).toMatchObject({ html, changed: false });

	// Block types are registered only once an editor has been mounted, so they are read after the
	// screens.
	const { getBlockTypes, getCategories } = bundled<typeof Blocks>('packages/blocks/src/index.ts');
	return { isMirrored, said: JSON.stringify([texts, getBlockTypes(), getCategories()]) };
}

scenario('opens a post in Arabic and then one in German, which keeps nothing of it', async () => {
	const arabic = await lookAround('ar');
	expect(arabic.isMirrored).toBe(true);
	expect(arabic.said).toContain('اقرأ المزيد');

	const german = await lookAround('de');
	expect(german.isMirrored).toBe(false);
	expect(german.said).toContain('Neueste Beiträge');
	expect(german.said.match(ARABIC)).toBe(null);
});

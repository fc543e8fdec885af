import { expect, test } from 'vitest';
import { Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';
import { SiteVersions } from './site-versions';

const first = { title: 'Boats', content: 'Ebb' };

/** Creates the versions of a post that was saved at ten o'clock. */
function open() {
	const document = new Doc();
	const versions = new SiteVersions(document);
	versions.begin('10:00', first, first, () => ({}));
	return { document, versions };
}

test('what the site says is news only where nobody here has sent it', () => {
	const { versions } = open();
	expect(versions.isKnown('10:00', first)).toBe(true);
	expect(versions.isKnown('10:01', { ...first, content: 'Ebb at six' })).toBe(false);
	// An answer of the site can arrive late. A text that is older than the latest version counts as known.
	expect(versions.isKnown('09:59', { ...first, content: 'Eb' })).toBe(true);

	// The site has trimmed the title that it was sent, but hasn't answered the save yet.
	const title = versions.send({ title: 'Boats of the ' });
	expect(versions.isKnown('10:02', { ...first, title: 'Boats of the' })).toBe(true);
	expect(versions.latest).toEqual(title);

	const sent = versions.send({ content: 'Ebb <b onclick="">now</b>' });
	versions.save('10:03', sent, { content: 'Ebb <b>now</b>' });
	const changed = { title: 'Boats of the', content: 'Ebb <b>now</b>' };
	expect(versions.isKnown('10:04', changed)).toBe(true);
});

test('the last save counts, whenever its answer comes', () => {
	const { versions } = open();
	const [early, late, last] = ['one', 'two', 'three'].map((content) => versions.send({ content }));
	versions.save('10:02', late!, {});
	versions.save('10:01', early!, {});
	expect(versions.hasLatest('two')).toBe(true);
	// The site can give two saves the same time. Then the one that was noted last is the latest version.
	versions.save('10:02', last!, {});
	expect(versions.hasLatest('three')).toBe(true);
});

test('all stay in their list when somebody has begun another one with what they had sent', () => {
	const { document, versions } = open();
	const { list } = versions.latest!;
	const others = new Doc();
	applyUpdate(others, encodeStateAsUpdate(document));
	versions.send({ content: 'Ebb at six' });
	const found = { ...first, content: 'Ebb at six' };
	new SiteVersions(others).begin('10:01', found, found, () => ({}));
	applyUpdate(document, encodeStateAsUpdate(others));
	expect(versions.latest!.list).toBe(list);
});

test('a save from a list that others have forgotten meanwhile leaves them where they are', () => {
	const { document, versions } = open();
	const others = new Doc();
	applyUpdate(others, encodeStateAsUpdate(document));
	const late = new SiteVersions(others);
	late.save('10:09', late.send({ content: 'Late' }), {});
	for (let minute = 1; minute < 8; minute++) {
		const found = { ...first, content: `Ebb ${minute}` };
		versions.begin(`10:0${minute}`, found, found, () => ({}));
		versions.forget();
	}
	applyUpdate(document, encodeStateAsUpdate(others));
	expect(versions.getFirst(versions.latest!.list)).toEqual({});
});

test('a long post takes little more room, however often it is saved', () => {
	const { document, versions } = open();
	const paragraphs = Array.from({ length: 1000 }, (_, index) => `<p>Boat ${index} is at sea.</p>`);
	for (let count = 0; count < 300; count++) {
		paragraphs[(count * 7) % 1000] += ` And ${count}.`;
		versions.save(`11:${count + 100}`, versions.send({ content: paragraphs.join('\n\n') }), {});
		versions.forget();
	}
	expect(encodeStateAsUpdate(document).length).toBeLessThan(6 * paragraphs.join('\n\n').length);
});

test('a text is compared only with versions that the list it is brought from has all of', () => {
	const { versions } = open();
	const listOf = (time: string, content: string) => {
		versions.begin(time, { content }, { content }, () => ({}));
		return versions.latest!.list;
	};
	const { list } = versions.latest!;
	const other = listOf('10:01', 'Ebb one');
	versions.save('10:02', versions.send({ content: 'Ebb one two' }), {});
	// Somebody goes back from there, but this list may have been left by then.
	versions.addMove({ from: other, to: list, parts: {}, known: {}, arrived: {} });
	const last = listOf('10:03', 'Ebb one two three');
	expect(versions.findClosest(list, last).content).toBe('Ebb');
	versions.addMove({ from: list, to: other, parts: {}, known: {}, arrived: {} });
	expect(versions.findClosest(other, last).content).toBe('Ebb one two');
});

test('a text isn’t compared with what somebody has saved in a list that the others had left', () => {
	const { document, versions } = open();
	const others = new Doc();
	applyUpdate(others, encodeStateAsUpdate(document));
	const late = new SiteVersions(others);
	const begin = (time: string, content: string) => {
		versions.begin(time, { content }, { content }, () => ({}));
		return versions.latest!.list;
	};
	const { list } = versions.latest!;
	const next = begin('10:02', 'Ebb at six');
	versions.addMove({ from: list, to: next, parts: {}, known: {}, arrived: {} });
	late.save('10:03', late.send({ content: 'Ebb, gulls' }), {});
	applyUpdate(document, encodeStateAsUpdate(others));
	const last = begin('10:04', 'Ebb, gulls cry');
	expect(versions.findClosest(next, last).content).toBe('Ebb');
});

import { createBlock, getBlockContent, parse, pasteHandler, serialize } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { addZephraHooks } from '../set-up';
import { mount, readValid } from '../testing';

addZephraHooks();
mount();

const span = (name: string, text = '') => `<span class="zephra-address__${name}">${text}</span>`;
const street = (number: number, text: string) =>
	`<div class="zephra-address__address zephra-address__address${number}">${text}</div>`;

it.each<[string, object, string]>([
	['address', { linkToGoogleMaps: true }, ''],
	['address', { addressLine2: 'B', addressLine3: '<' }, street(2, 'B') + street(3, '&lt;')],
	[
		'address',
		{ city: 'Ulm', country: 'D' },
		'<div class="zephra-address__city">Ulm</div><div class="zephra-address__country">D</div>',
	],
	['address', { region: 'BW' }, `<div>${span('region', 'BW')} ${span('postal')}</div>`],
	[
		'address',
		{ address: '1 Old Road', city: 'Ulm', postal: '89', linkToGoogleMaps: true },
		'<a href="https://maps.example/maps/search/1+Old Road,+Ulm,+89" target="_blank" rel="noopener noreferrer" title="Open address in Google Maps">' +
			`${street(1, '1 Old Road')}<div>${span('city', 'Ulm')}, ${span('region')} ${span('postal', '89')}</div></a>`,
	],
	['email', {}, ''],
	['email', { email: 'a@b.org' }, '<a href="mailto:a@b.org">a@b.org</a>'],
	['email', { email: 'To\t a@b.org).' }, 'To\t <a href="mailto:a@b.org).">a@b.org</a>).'],
	['email', { email: 'a..b@c.org a@b a@b.c a@b.1x' }, 'a..b@c.org a@b a@b.c a@b.1x'],
	['phone', {}, ''],
	['phone', { phone: 'none' }, 'none'],
	['phone', { phone: ' +49 (0) 7' }, '<a href="tel:+4907">+49 (0) 7</a>'],
	[
		'phone',
		{ phone: 'Tel: (03) 4' },
		'<span class="phone-prefix">Tel: </span><a href="tel:034">(03) 4</a>',
	],
	['phone', { phone: '(Fax) 5' }, '<span class="phone-prefix">(Fax) </span><a href="tel:5">5</a>'],
])('saves the %s %j', (slug, attributes, html) => {
	const block = createBlock(`zephra/${slug}`, attributes);
	expect(getBlockContent(block)).toBe(html && `<div class="vt-block-zephra-${slug}">${html}</div>`);
	expect(readValid(serialize(block)).attributes).toEqual(block.attributes);
});

it('reads an address whose map link was saved in another language, but no other markup', () => {
	const block = createBlock('zephra/address', { city: 'Ulm', linkToGoogleMaps: true });
	const post = serialize(block).replace('Open address in', 'Öffnen in');
	expect(readValid(post).attributes).toEqual(block.attributes);
	expect(parse(post.replace('>Ulm', '>Bonn'))[0]!.isValid).toBe(false);
});

it('keeps what looks like markup in an address that was copied', () => {
	const attributes = { address: 'Behind the <script> shop, 2nd floor' };
	const HTML = serialize(createBlock('zephra/address', attributes));
	expect(pasteHandler({ HTML })).toMatchObject([{ isValid: true, attributes }]);
});

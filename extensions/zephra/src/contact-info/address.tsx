import {
	type AttributesOf,
	type BlockSaveProps,
	type BlockSettings,
	earlierVersion,
} from '@veltrane/blocks';
import { Circle, Path } from '@veltrane/drawing';
import { __, _x } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { HOSTS } from '../hosts';
import { renderContactIcon } from './icon';

const TEXT = { type: 'string', default: '' } as const;

const lines = {
	address: TEXT,
	addressLine2: TEXT,
	addressLine3: TEXT,
	city: TEXT,
	region: TEXT,
	postal: TEXT,
	country: TEXT,
};
const schemas = { ...lines, linkToGoogleMaps: { type: 'boolean', default: false } } as const;

export type AddressLine = keyof typeof lines;
export type AddressAttributes = AttributesOf<typeof schemas>;

/**
 * Returns the address of a map that shows the place. Only the first space is encoded, and this must stay so:
 * stored posts are compared with the result.
 */
export function googleMapsUrl({ attributes }: { attributes: AddressAttributes }): string {
	const { address, addressLine2, addressLine3, city, region, postal, country } = attributes;
	const place = [
		...[address, addressLine2, addressLine3].map((line) => line && `${line},`),
		...[city, region].map((name) => name && `+${name},`),
		...[postal, country].map((name) => name && `+${name}`),
	].join('');
	return `https://${HOSTS.map}/maps/search/${place.replace(' ', '+')}`;
}

function AddressLines({ attributes }: { attributes: AddressAttributes }): ReactNode {
	const { address, addressLine2, addressLine3, city, region, postal, country } = attributes;
	const street = (text: string, number: number) =>
		text && (
			<div className={`zephra-address__address zephra-address__address${number}`}>{text}</div>
		);
	return (
		<>
			{street(address, 1)}
			{street(addressLine2, 2)}
			{street(addressLine3, 3)}
			{region || postal ? (
				<div>
					{city && <span className="zephra-address__city">{city}</span>}
					{city && ', '}
					<span className="zephra-address__region">{region}</span>{' '}
					<span className="zephra-address__postal">{postal}</span>
				</div>
			) : (
				city && <div className="zephra-address__city">{city}</div>
			)}
			{country && <div className="zephra-address__country">{country}</div>}
		</>
	);
}

function saveAddress(attributes: AddressAttributes, linkTitle: string | undefined): ReactNode {
	if (Object.keys(lines).every((line) => !attributes[line as AddressLine])) {
		return null;
	}
	const content = <AddressLines attributes={attributes} />;
	return (
		<div>
			{attributes.linkToGoogleMaps ? (
				<a
					href={googleMapsUrl({ attributes })}
					target="_blank"
					rel="noopener noreferrer"
					title={linkTitle}
				>
					{content}
				</a>
			) : (
				content
			)}
		</div>
	);
}

const AddressSave = ({ attributes }: BlockSaveProps<AddressAttributes>): ReactNode =>
	saveAddress(attributes, __('Open address in Google Maps', 'zephra'));

export const address: BlockSettings<AddressAttributes> = {
	get title() {
		return __('Address', 'zephra');
	},
	get description() {
		return __('Lets you add a physical address with Schema markup.', 'zephra');
	},
	get keywords() {
		return [
			_x('location', 'block search term', 'zephra'),
			_x('direction', 'block search term', 'zephra'),
			_x('place', 'block search term', 'zephra'),
		];
	},
	icon: renderContactIcon(
		<>
			<Path
				fillRule="evenodd"
				d="M12 22C7.5 16.5 5 12.5 5 9a7 7 0 0 1 14 0c0 3.5-2.5 7.5-7 13zm0-2.4c3.6-4.5 5.5-7.9 5.5-10.6a5.5 5.5 0 0 0-11 0c0 2.7 1.9 6.1 5.5 10.6z"
			/>
			<Circle cx={12} cy={9} r={2.5} />
		</>,
	),
	category: 'grow',
	parent: ['zephra/contact-info'],
	attributes: schemas,
	save: AddressSave,
	deprecated: [
		// The block as it was saved in another language. The title of its link is read from the markup.
		earlierVersion({
			attributes: {
				...schemas,
				linkTitle: { type: 'string', source: 'attribute', selector: 'a', attribute: 'title' },
			},
			save: ({ attributes }) => saveAddress(attributes, attributes.linkTitle),
			migrate: ({ linkTitle: _title, ...attributes }) => attributes,
		}),
	],
};

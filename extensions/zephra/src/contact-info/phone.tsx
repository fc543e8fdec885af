/*
 * Renders a phone number block and saves it with a click-to-call link. PhoneSave writes nothing
 * for an empty attribute; otherwise renderPhone splits the text into a prefix and a linked number.
 * The texts of the block are getters, so they are translated when they are read, not when the
 * module loads.
 */
import type { BlockSaveProps, BlockSettings } from '@veltrane/blocks';
import { Path } from '@veltrane/drawing';
import { __, _x } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { renderContactIcon } from './icon';

export type PhoneAttributes = { phone: string };

/** Returns the text with a link that begins at the phone number and goes on to the end. */
function renderPhone(text: string): ReactNode {
	// One plus sign, opening bracket or slash directly before the first digit belongs to the
	// number. "Mobile: +1 202-555-0123" splits at index 8 and links to tel:+12025550123.
	const start = text.search(/[+(/]?\d/);
	if (start === -1) {
		return text;
	}
	const prefix = text.slice(0, start);
	const number = text.slice(start);
	return (
		<>
			{prefix.trim() && <span className="phone-prefix">{prefix}</span>}
			<a href={`tel:${number.startsWith('+') ? '+' : ''}${number.replace(/\D/g, '')}`}>{number}</a>
		</>
	);
}

const PhoneSave = ({ attributes }: BlockSaveProps<PhoneAttributes>): ReactNode =>
	attributes.phone ? <div>{renderPhone(attributes.phone)}</div> : null;

export const phone: BlockSettings<PhoneAttributes> = {
	get title() {
		return __('Phone Number', 'zephra');
	},
	get description() {
		return __(
			'Lets you add a phone number with an automatically generated click-to-call link.',
			'zephra',
		);
	},
	get keywords() {
		return [
			_x('mobile', 'block search term', 'zephra'),
			_x('telephone', 'block search term', 'zephra'),
			_x('cell', 'block search term', 'zephra'),
		];
	},
	icon: renderContactIcon(
		<Path d="M5 3h3l2 5-2.3 2.3a14 14 0 0 0 6 6L16 14l5 2v3a2 2 0 0 1-2 2A16 16 0 0 1 3 5a2 2 0 0 1 2-2z" />,
	),
	category: 'grow',
	parent: ['zephra/contact-info'],
	attributes: { phone: { type: 'string', default: '' } },
	save: PhoneSave,
};

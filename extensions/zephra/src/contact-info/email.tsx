import type { BlockSaveProps, BlockSettings } from '@veltrane/blocks';
import { Path } from '@veltrane/drawing';
import { __, _x } from '@veltrane/i18n';
import { Fragment, type ReactNode } from 'react';
import { renderContactIcon } from './icon';

export type EmailAttributes = { email: string };

const PUNCTUATION = '.,/#!$%^&*;:{}=-_`~()][';
const ATOMS = /^[\w!#$%&'*+/=?^`{|}~-]+(\.[\w!#$%&'*+/=?^`{|}~-]+)*$/;
const DOMAIN = /^([a-z\d][a-z\d-]{0,62}\.)+[a-z][a-z\d-]{0,61}[a-z\d]$/i;

/**
 * Whether the text is an email address. Stricter than the editor's check for links, and not to be changed:
 * stored posts are compared with the result.
 */
function isAddress(text: string): boolean {
	const [local = '', domain = '', ...more] = text.split('@');
	return (
		text.length <= 254 &&
		local.length <= 64 &&
		more.length === 0 &&
		ATOMS.test(local) &&
		DOMAIN.test(domain)
	);
}

function renderWord(word: string): ReactNode {
	let end = word.length;
	while (end > 0 && PUNCTUATION.includes(word[end - 1]!)) {
		end--;
	}
	const address = word.slice(0, end);
	if (!isAddress(address)) {
		return word;
	}
	// The link's address includes the punctuation after the email address, as in every stored post.
	return (
		<>
			<a href={`mailto:${word}`}>{address}</a>
			{word.slice(end)}
		</>
	);
}

const EmailSave = ({ attributes }: BlockSaveProps<EmailAttributes>): ReactNode =>
	attributes.email ? (
		<div>
			{attributes.email.split(/(\s+)/).map((word, index) => (
				<Fragment key={index}>{renderWord(word)}</Fragment>
			))}
		</div>
	) : null;

export const email: BlockSettings<EmailAttributes> = {
	get title() {
		return __('Email Address', 'zephra');
	},
	get description() {
		return __(
			'Lets you add an email address with an automatically generated click-to-email link.',
			'zephra',
		);
	},
	get keywords() {
		return ['e-mail', 'email', _x('message', 'block search term', 'zephra')];
	},
	icon: renderContactIcon(
		<Path
			fillRule="evenodd"
			d="M5 5h14a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2zm.3 1.5L12 12l6.7-5.5zm-.8 1.3v9.7h15V7.8L12 14z"
		/>,
	),
	category: 'grow',
	parent: ['zephra/contact-info'],
	attributes: { email: { type: 'string', default: '' } },
	save: EmailSave,
};

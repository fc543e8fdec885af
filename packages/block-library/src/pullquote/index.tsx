import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { pullquote as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { Citation } from '../text/quotation';
import { color, typography } from '../text/supports';
import { getDeprecated } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/pullquote',
	title: 'Pullquote',
	category: 'text',
	description: 'Give special visual emphasis to a quote from your text.',
	textdomain: 'default',
	attributes: {
		value: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'p',
			__experimentalRole: 'content',
		},
		citation: {
			type: 'rich-text',
			source: 'rich-text',
			// Only the pullquote's own citation is selected, since the quoted text may contain another one.
			selector: 'blockquote > cite',
			__experimentalRole: 'content',
		},
		textAlign: { type: 'string' },
	},
	supports: {
		anchor: true,
		align: ['left', 'right', 'wide', 'full'],
		color: { ...color, background: true },
		spacing: { margin: true, padding: true },
		typography,
		__experimentalBorder: {
			color: true,
			radius: true,
			style: true,
			width: true,
			__experimentalDefaultControls: { color: true, radius: true, style: true, width: true },
		},
		__experimentalStyle: { typography: { fontSize: '1.5em', lineHeight: '1.6' } },
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type PullquoteAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<PullquoteAttributes> = {
	splitsInto: ['core/paragraph'],
	icon,
	get example() {
		return {
			attributes: {
				value: __('We stopped counting the days, and the days did not mind.'),
				citation: __('Ada Marrow'),
			},
		};
	},
	transforms,
	deprecated: getDeprecated(metadata.supports),
	save({ attributes: { value, citation, textAlign } }) {
		return (
			<figure {...getBlockProps({ className: textAlign && `has-text-align-${textAlign}` })}>
				<blockquote>
					<p>
						<RawHTML>{value}</RawHTML>
					</p>
					<Citation>{citation}</Citation>
				</blockquote>
			</figure>
		);
	},
};

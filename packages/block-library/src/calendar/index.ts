import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { calendar as icon } from '@veltrane/icons';
import { typography } from '../text/supports';
import { transforms } from './transforms';

const { __experimentalTextDecoration: _decoration, ...undecorated } = typography;

export const metadata = {
	apiVersion: 3,
	name: 'core/calendar',
	title: 'Calendar',
	category: 'widgets',
	description: 'A calendar of your site’s posts.',
	keywords: ['posts', 'archive'],
	textdomain: 'default',
	attributes: { month: { type: 'integer' }, year: { type: 'integer' } },
	supports: {
		align: true,
		color: {
			link: true,
			__experimentalSkipSerialization: ['text', 'background'],
			__experimentalDefaultControls: { background: true, text: true },
			__experimentalSelector: 'table, th',
		},
		typography: undecorated,
		interactivity: { clientNavigation: true },
	},
	style: 'vt-block-calendar',
} as const satisfies BlockMetadata;

export type CalendarAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<CalendarAttributes> = {
	icon,
	example: {},
	transforms,
};

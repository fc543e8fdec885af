// The attributes, supports and markup that the current version of a group and the one before it share.
import type { AttributesOf } from '@veltrane/blocks';
import type { ReactNode } from 'react';
import { saveContainer } from '../containers/save';
import { border, containerColor, templateLock } from '../containers/supports';
import { typography } from '../text/supports';

export const attributes = {
	tagName: { type: 'string', default: 'div' },
	templateLock,
	allowedBlocks: { type: 'array' },
} as const;

export type GroupAttributes = AttributesOf<typeof attributes>;

export const supports = {
	__experimentalOnEnter: true,
	__experimentalOnMerge: true,
	__experimentalSettings: true,
	align: ['wide', 'full'],
	anchor: true,
	ariaLabel: true,
	html: false,
	background: {
		backgroundImage: true,
		backgroundSize: true,
		__experimentalDefaultControls: { backgroundImage: true },
	},
	color: containerColor,
	spacing: {
		margin: ['top', 'bottom'],
		padding: true,
		blockGap: true,
		__experimentalDefaultControls: { padding: true, blockGap: true },
	},
	dimensions: { minHeight: true },
	__experimentalBorder: border,
	position: { sticky: true },
	typography,
	layout: { allowSizingOnChildren: true },
	interactivity: { clientNavigation: true },
};

export const save = ({ attributes: { tagName } }: { attributes: GroupAttributes }): ReactNode =>
	saveContainer({}, tagName);

/*
 * Defines the block that holds a row of social icons: its metadata, its saved markup and the
 * upgrade from an earlier form. The markup is a `ul` whose classes `getClasses` derives from the
 * attributes. The earlier version calls the same function, so a change to the classes also changes
 * which stored markup that version matches. Settings that the icons share, such as their colours,
 * reach them through the context.
 */
import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	earlierVersion,
} from '@veltrane/blocks';
import { share as icon } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { CSSProperties } from 'react';
import { saveContainer } from '../containers/save';

/**
 * `as const` keeps the literal types here, from which `AttributesOf` can derive the types of the
 * attributes.
 */
const text = { type: 'string' } as const;
const off = { type: 'boolean', default: false } as const;

export const metadata = {
	apiVersion: 3,
	name: 'core/social-links',
	title: 'Social Icons',
	category: 'widgets',
	allowedBlocks: ['core/social-link'],
	description: 'Display icons linking to your social profiles or sites.',
	keywords: ['links'],
	textdomain: 'default',
	attributes: {
		iconColor: text,
		customIconColor: text,
		iconColorValue: text,
		iconBackgroundColor: text,
		customIconBackgroundColor: text,
		iconBackgroundColorValue: text,
		openInNewTab: off,
		showLabels: off,
		// The class name for the size of the icons.
		size: text,
	},
	providesContext: {
		openInNewTab: 'openInNewTab',
		showLabels: 'showLabels',
		iconColor: 'iconColor',
		iconColorValue: 'iconColorValue',
		iconBackgroundColor: 'iconBackgroundColor',
		iconBackgroundColorValue: 'iconBackgroundColorValue',
	},
	supports: {
		align: ['left', 'center', 'right'],
		anchor: true,
		__experimentalExposeControlsToChildren: true,
		layout: {
			allowSwitching: false,
			allowInheriting: false,
			allowVerticalAlignment: false,
			default: { type: 'flex' },
		},
		color: {
			enableContrastChecker: false,
			background: true,
			gradients: true,
			text: false,
			__experimentalDefaultControls: { background: false },
		},
		spacing: {
			blockGap: ['horizontal', 'vertical'],
			margin: true,
			padding: true,
			units: ['px', 'em', 'rem', 'vh', 'vw'],
			__experimentalDefaultControls: { blockGap: true, margin: true, padding: false },
		},
		interactivity: { clientNavigation: true },
	},
	styles: [
		{ name: 'default', label: 'Default', isDefault: true },
		{ name: 'logos-only', label: 'Logos Only' },
		{ name: 'pill-shape', label: 'Pill Shape' },
	],
	editorStyle: 'vt-block-social-links-editor',
	style: 'vt-block-social-links',
} as const satisfies BlockMetadata;

export type SocialLinksAttributes = AttributesOf<typeof metadata.attributes>;

export const HOME_PAGE = 'https://veltrane.example';

/**
 * Returns the class for the size, followed by a class for each setting that is on. A size of
 * `has-small-icon-size` with `showLabels` and an `iconColorValue` gives `has-small-icon-size
 * has-visible-labels has-icon-color`. The colour itself isn't part of any class.
 */
const getClasses = (attributes: SocialLinksAttributes): string =>
	clsx(attributes.size, {
		'has-visible-labels': attributes.showLabels,
		'has-icon-color': attributes.iconColorValue,
		'has-icon-background-color': attributes.iconBackgroundColorValue,
	});

const JUSTIFIED = 'items-justified-';
/**
 * Takes in a space after the class, so that removing it from `items-justified-right own` leaves
 * `own`. At the end of the text there is no such space, and `migrate` trims the one that remains
 * in front.
 */
const JUSTIFIED_CLASSES = /\bitems-justified-[^ ]* ?\b/g;

/**
 * An earlier version, which saved colours as custom properties in the style, and the justification as a
 * class. Without colours, its markup is also valid today, with the class as one of the user's own.
 */
const withJustifyingClass = earlierVersion({
	attributes: metadata.attributes,
	supports: metadata.supports,
	// A block that already has a layout is passed over even if it has the class, since its
	// justification is settled.
	isEligible: ({ className, layout }) => !layout && Boolean(className?.includes(JUSTIFIED)),
	save: ({ attributes }) =>
		saveContainer(
			{
				className: getClasses(attributes),
				style: {
					'--vt--social-links--icon-color': attributes.iconColorValue,
					'--vt--social-links--icon-background-color': attributes.iconBackgroundColorValue,
				} as CSSProperties,
			},
			'ul',
		),
	// Moves the justification from the class into the layout. For `items-justified-right own`,
	// `justified` is the class with its trailing space, `justifyContent` becomes `right` and
	// `className` becomes `own`.
	migrate(attributes) {
		const { className, layout } = attributes;
		const justified = className?.match(JUSTIFIED_CLASSES)?.[0];
		// Without this check, an existing layout would be overwritten. Past it, `className` is
		// certain to be set, because `justified` was found in it.
		if (layout || !justified) {
			return attributes;
		}
		// If no other class remains, `className` becomes undefined rather than an empty text.
		return {
			...attributes,
			className: className!.replace(JUSTIFIED_CLASSES, '').trim() || undefined,
			layout: { type: 'flex', justifyContent: justified.trim().slice(JUSTIFIED.length) },
		};
	},
});

export const settings: BlockSettings<SocialLinksAttributes> = {
	icon,
	example: {
		innerBlocks: [
			{ service: 'veltrane', url: HOME_PAGE },
			{ service: 'facebook', url: 'https://www.facebook.com/veltrane' },
			{ service: 'twitter', url: 'https://twitter.com/veltrane' },
		].map((attributes) => ({ name: 'core/social-link', attributes })),
	},
	deprecated: [withJustifyingClass],
	// Unlike the earlier version, this writes no style for the colours, as the icons get them from
	// the context.
	save: ({ attributes }) => saveContainer({ className: getClasses(attributes) }, 'ul'),
};

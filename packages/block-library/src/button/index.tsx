import {
	getBorderClassesAndStyles,
	getColorClassesAndStyles,
	getElementClassName,
	getShadowClassesAndStyles,
	getSpacingClassesAndStyles,
} from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { button as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import { border } from '../containers/supports';
import { typography } from '../text/supports';
import { deprecated } from './deprecated';
import { LINK_CLASS, type Look, getSquareClass, getWrapperClasses, saveLink } from './markup';

const content = { type: 'string', source: 'attribute', __experimentalRole: 'content' } as const;

export const metadata = {
	apiVersion: 3,
	name: 'core/button',
	title: 'Button',
	category: 'design',
	parent: ['core/buttons'],
	description: 'Prompt visitors to take action with a button-style link.',
	keywords: ['link'],
	textdomain: 'default',
	attributes: {
		tagName: { type: 'string', enum: ['a', 'button'], default: 'a' },
		type: { type: 'string', default: 'button' },
		textAlign: { type: 'string' },
		url: { ...content, selector: 'a', attribute: 'href' },
		title: { ...content, selector: 'a,button', attribute: 'title' },
		text: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'a,button',
			__experimentalRole: 'content',
		},
		linkTarget: { ...content, selector: 'a', attribute: 'target' },
		rel: { ...content, selector: 'a', attribute: 'rel' },
		placeholder: { type: 'string' },
		backgroundColor: { type: 'string' },
		textColor: { type: 'string' },
		gradient: { type: 'string' },
		width: { type: 'number' },
	},
	// The supports that skip serialization are saved on the link, not on the element around it.
	supports: {
		anchor: true,
		splitting: true,
		align: false,
		alignWide: false,
		color: {
			__experimentalSkipSerialization: true,
			gradients: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		typography,
		reusable: false,
		shadow: { __experimentalSkipSerialization: true },
		spacing: {
			__experimentalSkipSerialization: true,
			padding: ['horizontal', 'vertical'],
			__experimentalDefaultControls: { padding: true },
		},
		__experimentalBorder: { ...border, __experimentalSkipSerialization: true },
		__experimentalSelector: '.vt-block-button .vt-block-button__link',
		interactivity: { clientNavigation: true },
	},
	styles: [
		{ name: 'fill', label: 'Fill', isDefault: true },
		{ name: 'outline', label: 'Outline' },
	],
	editorStyle: 'vt-block-button-editor',
	style: 'vt-block-button',
} as const satisfies BlockMetadata;

export type ButtonAttributes = AttributesOf<typeof metadata.attributes>;

function getLook(attributes: ButtonAttributes): Look {
	const { textAlign, style } = attributes;
	const colors = getColorClassesAndStyles(attributes);
	const lines = getBorderClassesAndStyles(attributes);
	return {
		className: clsx(
			LINK_CLASS,
			colors.className,
			lines.className,
			textAlign && `has-text-align-${textAlign}`,
			getSquareClass(style?.border?.radius),
			getElementClassName('button'),
		),
		style: {
			...lines.style,
			...colors.style,
			...getSpacingClassesAndStyles(attributes).style,
			...getShadowClassesAndStyles(attributes).style,
		},
	};
}

export const settings: BlockSettings<ButtonAttributes> = {
	outline: 'none',
	showsGradient: true,
	isBindable: true,
	icon,
	get example() {
		return { attributes: { className: 'is-style-fill', text: __('Call to Action') } };
	},
	deprecated,
	merge: (first, second) => ({ ...first, text: `${first.text ?? ''}${second.text ?? ''}` }),
	save({ attributes }) {
		const { tagName, text, title, type } = attributes;
		if (!text?.length) {
			return null;
		}
		const look = getLook(attributes);
		return (
			<div {...getBlockProps({ className: getWrapperClasses(attributes) })}>
				{tagName === 'button' ? (
					<button
						type={(type || 'button') as 'button'}
						className={look.className}
						title={title}
						style={look.style}
					>
						<RawHTML>{text}</RawHTML>
					</button>
				) : (
					saveLink(attributes, look)
				)}
			</div>
		);
	},
};

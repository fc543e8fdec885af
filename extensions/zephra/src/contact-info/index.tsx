/*
 * Describes a container block for contact details and converts a legacy contact widget into it.
 * When the transform's isMatch accepts a widget's attributes, fromWidget builds the container
 * under the name in metadata, with inner blocks for the widget's texts. The container declares no
 * attributes here, so saving it writes a plain div around the inner blocks.
 */
import {
	type BlockMetadata,
	type BlockSettings,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
	createBlock,
} from '@veltrane/blocks';
import { iconMarkup } from '../registration/block-icon';

export const metadata = {
	apiVersion: 1,
	name: 'zephra/contact-info',
	title: 'Contact Info',
	description:
		'Add an email address, phone number, and physical address with improved markup for better SEO results.',
	keywords: ['email', 'phone', 'address'],
	version: '12.5.0',
	textdomain: 'zephra',
	category: 'grow',
	icon: iconMarkup(
		'M5 3h14a2 2 0 0 1 2 2v14a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2zm-.5 1.5v15h15v-15z',
		'M12 6.5a2.75 2.75 0 1 1 0 5.5a2.75 2.75 0 0 1 0-5.5zM7 17.5c0-2.8 2.2-4 5-4s5 1.2 5 4z',
	),
	supports: {
		align: ['wide', 'full'],
		html: false,
		color: { link: true, gradients: true },
		spacing: { padding: true, margin: true },
		typography: { fontSize: true, lineHeight: true },
	},
	example: {
		attributes: {},
		innerBlocks: [
			{ name: 'zephra/email', attributes: { email: 'hello@example.com' } },
			{ name: 'zephra/phone', attributes: { phone: '202-555-0123' } },
			{
				name: 'zephra/address',
				attributes: {
					address: '1 Harbour Street',
					city: 'Springfield',
					region: 'OR',
					postal: '97477',
					country: 'USA',
				},
			},
		],
	},
} as const satisfies BlockMetadata;

interface LegacyWidget {
	idBase?: string;
	instance?: {
		raw?: Partial<Record<'title' | 'email' | 'phone' | 'address' | 'hours' | 'showmap', string>>;
	};
}

/**
 * The heading, email, phone and address blocks are created even when their texts are missing,
 * whereas hours and map appear only when there is something to show. A widget with just a title
 * and hours gives five inner blocks, the paragraph last.
 */
function fromWidget({ instance }: LegacyWidget) {
	const raw = instance?.raw ?? {};
	return createBlock(metadata.name, {}, [
		createBlock('core/heading', { content: raw.title }),
		createBlock('zephra/email', { email: raw.email }),
		createBlock('zephra/phone', { phone: raw.phone }),
		createBlock('zephra/address', { address: raw.address }),
		...(raw.hours ? [createBlock('core/paragraph', { content: raw.hours })] : []),
		...(raw.showmap && raw.address ? [createBlock('zephra/map', { address: raw.address })] : []),
	]);
}

const ContactInfoSave = () => <div {...getInnerBlocksProps()} />;

export const settings: BlockSettings = {
	save: ContactInfoSave,
	transforms: {
		from: [
			{
				type: 'block',
				blocks: ['core/legacy-widget'],
				// Without a raw instance there are no texts to carry over, so such a widget is not
				// matched.
				isMatch: ({ idBase, instance }: LegacyWidget) =>
					idBase === 'widget_contact_info' && Boolean(instance?.raw),
				transform: fromWidget,
			},
		],
	},
};

import { __ } from '@veltrane/i18n';
import {
	type Picture,
	cog,
	helpFilled,
	moveBlocks,
	plusCircleFilled,
	trash,
} from '@veltrane/icons';
import type { ComponentType } from 'react';
import {
	HelpDetailBodyText as Body,
	HelpDetailImage,
	HelpDetailSectionHeadingText as Heading,
	HelpDetailTitle,
	Padded,
} from './page-parts';
import { pictures } from './pictures';

const IntroToBlocks = () => (
	<>
		<HelpDetailImage {...pictures.collage} />
		<Padded>
			<HelpDetailTitle text={__('Welcome to the world of blocks')} />
			<Body
				text={__(
					'Blocks are the pieces that a post is made of. Insert them, rearrange them and style them without writing any code: an easy, modern way to lay out what you have to say.',
				)}
			/>
			<Heading text={__('Rich text editing')} />
			<Body
				text={__(
					'With blocks you can keep your mind on writing. Every tool for formatting is at hand when you need it.',
				)}
			/>
			<HelpDetailImage
				{...pictures.richText}
				accessibilityLabel={__(
					'While you edit a text block, its formatting controls are in the toolbar above the keyboard.',
				)}
			/>
			<Heading text={__('Embed media')} />
			<Body
				text={__('Images, gifs, videos and media from other sites make your post stand out.')}
			/>
			<HelpDetailImage {...pictures.embedMedia} />
			<Heading text={__('Build layouts')} />
			<Body
				text={__(
					'Arrange your content in columns, call readers to action with buttons, and set text over images.',
				)}
			/>
			<HelpDetailImage {...pictures.buildLayouts} />
			<Body text={__('Give it a try by adding a few blocks to your post or page!')} />
		</Padded>
	</>
);

const AddBlocks = () => (
	<>
		<HelpDetailImage {...pictures.add} />
		<Padded>
			<Body text={__('To add a block at any time, tap the + icon at the start of the toolbar.')} />
			<Body
				text={__(
					'Once you know what the blocks are called, you can also type a forward slash and the name of one, such as /image or /heading.',
				)}
			/>
		</Padded>
	</>
);

const MoveBlocks = () => (
	<>
		<HelpDetailImage {...pictures.dragAndDrop} />
		<Padded>
			<Heading text={__('Drag & drop')} badge={__('NEW')} />
			<Body text={__('Press and hold a block, drag it to its new place, and let go.')} />
		</Padded>
		<HelpDetailImage {...pictures.move} />
		<Padded>
			<Heading text={__('Arrow buttons')} />
			<Body
				text={__(
					'Tap a block, then move it up or down with the arrows in the toolbar at the bottom.',
				)}
			/>
		</Padded>
	</>
);

const RemoveBlocks = () => (
	<>
		<HelpDetailImage {...pictures.options} />
		<Padded>
			<Body
				text={__(
					'Tap a block, open its options with the three dots at the end of the toolbar, and choose the one that removes it.',
				)}
			/>
		</Padded>
	</>
);

const CustomizeBlocks = () => (
	<>
		<HelpDetailImage {...pictures.settings} />
		<Padded>
			<Body
				text={__(
					'Each block has settings of its own. Tap the block, and they appear in the toolbar at the bottom of the screen.',
				)}
			/>
			<Body text={__('Some blocks have more of them: tap the settings icon in that toolbar.')} />
		</Padded>
	</>
);

export interface HelpTopic {
	label: string;
	/** The name of the topic's screen, for the navigation. */
	slug: string;
	icon: Picture;
	view: ComponentType;
}

export const getHelpTopics = (): readonly HelpTopic[] => [
	{ label: __('What is a block?'), slug: 'what-is-a-block', icon: helpFilled, view: IntroToBlocks },
	{ label: __('Add blocks'), slug: 'add-blocks', icon: plusCircleFilled, view: AddBlocks },
	{ label: __('Move blocks'), slug: 'move-blocks', icon: moveBlocks, view: MoveBlocks },
	{ label: __('Remove blocks'), slug: 'remove-blocks', icon: trash, view: RemoveBlocks },
	{ label: __('Customize blocks'), slug: 'customize-blocks', icon: cog, view: CustomizeBlocks },
];

import {
	type BlockVariation,
	__experimentalGetBlockLabel as getBlockLabel,
	isReusableBlock,
	isTemplatePart,
} from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { getBlockKind } from './block-kind';

export interface BlockDisplayInformation {
	/** Whether the block shows content that it shares with other posts. */
	isSynced: boolean;
	title: string;
	icon: BlockVariation['icon'];
	description?: string;
	anchor?: string;
	positionLabel?: string;
	positionType?: string;
	/** The name that the user gave the block. */
	name?: string;
}

function getPositionLabel(positionType?: string): string | undefined {
	switch (positionType) {
		case 'sticky':
			return __('Sticky');
		case 'fixed':
			return __('Fixed');
		default:
			return undefined;
	}
}

/** Returns the title, icon and description of a block, for views that show the block without its content. */
export const useBlockDisplayInformation = (
	clientId?: string | null,
): BlockDisplayInformation | null =>
	useSelect(
		(select) => {
			const kind = getBlockKind(select, clientId);
			if (!kind) {
				return null;
			}
			const { type, variation, attributes } = kind;
			const isSynced = isReusableBlock(type) || isTemplatePart(type);
			const positionType: string | undefined = attributes.style?.position?.type;
			return {
				isSynced,
				title: variation?.title || (isSynced && getBlockLabel(type, attributes)) || type.title,
				icon: variation?.icon || type.icon,
				description: variation?.description || type.description,
				anchor: attributes.anchor,
				positionLabel: getPositionLabel(positionType),
				positionType,
				name: attributes.metadata?.name,
			};
		},
		[clientId],
	);

import { useDerivedAttributes } from '@veltrane/block-editor';
import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { deprecated } from '@veltrane/deprecated';
import { useEffect } from 'react';

interface ShownBlock<Attributes> {
	attributes: Attributes;
	clientId: string;
}

/** The attributes that used to contain markup, each with the name of its block. */
const BLOCK_NAMES = { value: 'quote', values: 'list' };

/**
 * Converts the markup in a block's attribute to inner blocks. This happens when a block with such an
 * attribute is created while the post is open.
 */
export function useMarkupMigration<Attributes extends BlockAttributeValues>(
	{ attributes, clientId }: ShownBlock<Attributes>,
	key: keyof typeof BLOCK_NAMES,
	migrate: (attributes: Attributes) => [BlockAttributeValues, Block[]],
): void {
	const write = useDerivedAttributes(clientId);
	const convert = useEvent(() => {
		deprecated(`Value attribute on the ${BLOCK_NAMES[key]} block`, {
			since: '6.0',
			version: '6.5',
			alternative: 'inner blocks',
		});
		const [migrated, innerBlocks] = migrate(attributes);
		write({ ...migrated, [key]: '' }, { innerBlocks });
	});
	const isHeld = Boolean(attributes[key]);
	useEffect(() => {
		if (isHeld) {
			convert();
		}
	}, [isHeld, convert]);
}

import { Icon } from '@veltrane/components/browser';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type KeyboardEvent, useState } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import type { ClientIdTree } from '../../store/selectors/editing';
import { BlockIcon } from '../../toolbar/block-controls';
import { useBlockDisplayInformation, useBlockDisplayTitle } from '../../toolbar/block-title';
import { carry, useDropZone } from '../canvas/drop-zone';
import { useGoToBlock } from '../canvas/keyboard';
import './sidebars.css';

const flatten = (
	branches: readonly ClientIdTree[],
	level = 1,
): { clientId: string; level: number }[] =>
	branches.flatMap(({ clientId, innerBlocks }) => [
		{ clientId, level },
		...flatten(innerBlocks, level + 1),
	]);

function Row({
	clientId,
	level,
	isStop,
	onFocus,
}: {
	clientId: string;
	level: number;
	isStop: boolean;
	onFocus: () => void;
}) {
	const goToBlock = useGoToBlock();
	const isSelected = useSelect((select) => select(store).isBlockSelected(clientId), [clientId]);
	const canMove = useSelect(
		(select) =>
			select(store).canMoveBlock(
				clientId,
				select(store).getBlockRootClientId(clientId) ?? undefined,
			),
		[clientId],
	);
	const icon = useBlockDisplayInformation(clientId)?.icon;
	return (
		<button
			{...(canMove && carry(() => ({ clientId })))}
			type="button"
			data-row={clientId}
			role="treeitem"
			aria-level={level}
			aria-selected={isSelected}
			tabIndex={isStop ? 0 : -1}
			className="components-button block-editor-list-view__row"
			style={{ paddingInlineStart: 16 * level }}
			onFocus={onFocus}
			onClick={() => goToBlock(clientId)}
		>
			<Icon icon={<BlockIcon icon={icon} />} />
			{useBlockDisplayTitle({ clientId, context: 'list-view' })}
		</button>
	);
}

function move(event: KeyboardEvent): void {
	const { target, currentTarget: list } = event as KeyboardEvent & { target: Element };
	const next = {
		ArrowDown: target.nextElementSibling,
		ArrowUp: target.previousElementSibling,
		Home: list.firstElementChild,
		End: list.lastElementChild,
	}[event.key];
	if (next instanceof HTMLElement) {
		event.preventDefault();
		next.focus();
	}
}

/**
 * The tree of the blocks that can be edited. Choosing a row selects the block, and dragging a row moves the
 * block.
 */
export function ListView({ dropZoneElement }: { dropZoneElement?: HTMLElement | null }) {
	useDropZone(dropZoneElement, 'data-row');
	const rows = flatten(
		useSelect((select) => unlock<Selectors>(select(store)).getEnabledClientIdsTree(), []),
	);
	const blocks = useRegistry().select(store);
	const [focused, setFocused] = useState(() => blocks.getSelectedBlockClientId());
	const stop = rows.find(({ clientId }) => clientId === focused) ?? rows[0];
	return (
		stop && (
			<div role="tree" aria-label={__('Block navigation structure')} onKeyDown={move}>
				{rows.map((row) => (
					<Row
						key={row.clientId}
						{...row}
						isStop={row === stop}
						onFocus={() => setFocused(row.clientId)}
					/>
				))}
			</div>
		)
	);
}

import type { BlockAttributeValues } from '@veltrane/blocks';
import { Slot } from '@veltrane/components';
import { PanelBody, __experimentalToolsPanel as ToolsPanel } from '@veltrane/components/browser';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useCallback, useState } from 'react';
import { store } from '../../store';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';
import { TOOLSPANEL_DROPDOWNMENU_PROPS } from '../styles/panel-choices';
import { Contribute, type Contribution, type Group, slotOf } from './inspector-controls';
import { SheetRows } from './sheet-rows';

type Filter = NonNullable<Contribution['resetAllFilter']>;

/** The controls of a group, with the menu that adds and resets them. */
function Tools({ label, children }: { label: string; children: ReactNode }): ReactNode {
	const registry = useRegistry();
	const panelId = useSelect((select) => select(store).getSelectedBlockClientIds()[0], []);
	const [contributions, setContributions] = useState<readonly Contribution[]>([]);
	const contribute = useCallback((one: Contribution) => {
		setContributions((all) => [...all, one]);
		return () => setContributions((all) => all.filter((other) => other !== one));
	}, []);
	function resetAll(ofItems: Filter[]): void {
		const { getSelectedBlockClientIds, getBlockAttributes } = registry.select(store);
		const filters = [...contributions.flatMap((one) => one.resetAllFilter ?? []), ...ofItems];
		const clientIds = getSelectedBlockClientIds();
		const changes = clientIds.map((clientId) => {
			const attributes = filters.reduce<BlockAttributeValues>(
				(rest, filter) => ({ ...rest, ...filter(rest) }),
				getBlockAttributes(clientId) ?? {},
			);
			return [clientId, { ...attributes, style: cleanEmptyObject(attributes.style) }];
		});
		registry.dispatch(store).updateBlockAttributes(clientIds, Object.fromEntries(changes), true);
	}
	return (
		<ToolsPanel
			label={contributions.find((one) => one.label)?.label ?? label}
			panelId={panelId}
			resetAll={resetAll}
			dropdownMenuProps={TOOLSPANEL_DROPDOWNMENU_PROPS}
		>
			<Contribute value={contribute}>{children}</Contribute>
		</ToolsPanel>
	);
}

const ToolsSlot = ({ group, label }: { group: Group; label: string }): ReactNode => (
	<Slot name={slotOf(group)}>
		{(fills) => fills.length > 0 && <Tools label={label}>{fills}</Tools>}
	</Slot>
);

/** The settings of the selected block, for a sidebar. */
export function BlockInspector(): ReactNode {
	const clientId = useSelect((select) => select(store).getSelectedBlockClientIds()[0], []);
	const { __unstableMarkLastChangeAsPersistent: endUndoStep } = useDispatch(store);
	return (
		clientId && (
			// The key resets opened panels and added controls when another block is selected.
			<div
				key={clientId}
				role="presentation"
				className="block-editor-block-inspector"
				// Ends the undo step when a control loses the focus. Most controls change the same attribute,
				// `style`, so that a single undo would otherwise revert all their changes.
				onBlur={() => endUndoStep()}
			>
				<SheetRows />
				<Slot name={slotOf('default')} />
				<ToolsSlot group="color" label={__('Color')} />
				<ToolsSlot group="background" label={__('Background')} />
				<ToolsSlot group="dimensions" label={__('Dimensions')} />
				<ToolsSlot group="border" label={__('Border')} />
				<Slot name={slotOf('advanced')}>
					{(fills) =>
						fills.length > 0 && (
							<PanelBody title={__('Advanced')} initialOpen={false}>
								{fills}
							</PanelBody>
						)
					}
				</Slot>
			</div>
		)
	);
}

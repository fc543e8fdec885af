import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { Button, PanelBody } from '@veltrane/components/browser';
import type { EntityRecord } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { PATTERN_OVERRIDES_BINDING_SOURCE } from '../constants';

/**
 * A list of the blocks in the edited pattern whose content can be different in each post that uses the
 * pattern.
 */
export function OverridesPanel() {
	const registry = useRegistry();
	const names = useSelect((select) => {
		const { getClientIdsWithDescendants, getBlockAttributes } = select(blockEditorStore);
		const named = getClientIdsWithDescendants().flatMap((clientId) => {
			const { name, bindings = {} } = (getBlockAttributes(clientId)?.metadata ??
				{}) as EntityRecord;
			const isBound = Object.values<{ source?: string }>(bindings).some(
				({ source }) => source === PATTERN_OVERRIDES_BINDING_SOURCE,
			);
			return name && isBound ? [[clientId, name as string] as const] : [];
		});
		return Object.fromEntries(named);
	}, []);
	const entries = Object.entries(names);
	return (
		entries.length > 0 && (
			<PanelBody title={__('Overrides')}>
				{entries.map(([clientId, name]) => (
					<Button
						key={clientId}
						variant="secondary"
						onClick={() => registry.dispatch(blockEditorStore).selectBlock(clientId)}
					>
						{name}
					</Button>
				))}
			</PanelBody>
		)
	);
}

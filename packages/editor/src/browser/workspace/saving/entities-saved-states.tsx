import { Button, Flex } from '@veltrane/components/browser';
import { __, _n, sprintf } from '@veltrane/i18n';
import { type ReactNode, useId } from 'react';
import { TEMPLATE_POST_TYPES } from '../../../store/constants';
import type { SaveEntitiesOptions } from '../../store/save-entities';
import { DialogArea } from '../basics/dialog-area';
import { interpolate } from '../basics/interpolate';
import { useEditorActions } from '../basics/use-editor';
import type { CloseSavePanel } from '../publish/publish-button';
import { EntityTypeList } from './entity-type-list';
import { type DirtyState, useIsDirty } from './use-is-dirty';

interface PanelProps {
	close: CloseSavePanel;
	/** Whether the panel has the role of a dialog for screen readers. */
	renderDialog?: boolean;
}

export interface EntitiesSavedStatesExtensibleProps
	extends PanelProps, DirtyState, Pick<SaveEntitiesOptions, 'onSave'> {
	saveEnabled?: boolean | null;
	saveLabel?: string;
	additionalPrompt?: ReactNode;
}

/**
 * A panel that lists the records with unsaved changes by their kind, and saves those whose check boxes stay
 * ticked.
 */
export function EntitiesSavedStatesExtensible({
	close,
	onSave,
	saveEnabled,
	saveLabel = __('Save'),
	additionalPrompt,
	renderDialog,
	dirtyEntityRecords,
	isDirty,
	...selection
}: EntitiesSavedStatesExtensibleProps) {
	const { saveDirtyEntities } = useEditorActions();
	const id = useId();
	const names = new Set([
		'site',
		...TEMPLATE_POST_TYPES,
		...dirtyEntityRecords.map(({ name }) => name),
	]);
	const groups = [...names]
		.map((name) => dirtyEntityRecords.filter((record) => record.name === name))
		.filter((list) => list.length > 0);
	/* translators: %d: the number of kinds of records with changes. */
	const waiting = _n(
		'There is <strong>%d site change</strong> waiting to be saved.',
		'There are <strong>%d site changes</strong> waiting to be saved.',
		groups.length,
	);
	return (
		<DialogArea
			className="entities-saved-states__panel"
			onClose={() => close()}
			{...(renderDialog && {
				role: 'dialog',
				'aria-labelledby': `${id}-label`,
				'aria-describedby': `${id}-description`,
			})}
		>
			<Flex className="entities-saved-states__panel-header">
				<Button
					variant="primary"
					className="editor-entities-saved-states__save-button"
					aria-disabled={!(saveEnabled ?? isDirty)}
					onClick={() =>
						saveDirtyEntities({
							onSave,
							dirtyEntityRecords,
							entitiesToSkip: selection.unselectedEntities,
							close,
						})
					}
				>
					{saveLabel}
				</Button>
				<Button variant="secondary" onClick={() => close()}>
					{__('Cancel')}
				</Button>
			</Flex>
			<div className="entities-saved-states__text-prompt">
				<div id={`${id}-label`}>
					<strong>{__('Are you ready to save?')}</strong>
					{additionalPrompt}
				</div>
				<p id={`${id}-description`}>
					{isDirty
						? interpolate(sprintf(waiting, groups.length))
						: __('Select the items you want to save.')}
				</p>
			</div>
			{groups.map((list) => (
				<EntityTypeList key={list[0]!.name} list={list} {...selection} />
			))}
		</DialogArea>
	);
}

export const EntitiesSavedStates = (props: PanelProps) => (
	<EntitiesSavedStatesExtensible {...props} {...useIsDirty()} />
);

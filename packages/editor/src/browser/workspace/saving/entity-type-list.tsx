import { CheckboxControl, PanelBody, PanelRow } from '@veltrane/components/browser';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { TEMPLATE_PART_POST_TYPE, TEMPLATE_POST_TYPE } from '../../../store/constants';
import type { DirtyEntity } from '../../store/save-entities';
import { useEditor } from '../basics/use-editor';
import { GlobalStylesChanges } from './global-styles-changes';
import { type DirtyState, isSameEntity } from './use-is-dirty';

export function EntityRecordItem({
	record,
	...box
}: {
	record: DirtyEntity;
	checked: boolean;
	onChange: (checked: boolean) => void;
}) {
	const { kind, name, key } = record;
	const title = useEditor((editor, site) => {
		if (kind !== 'postType' || name === TEMPLATE_PART_POST_TYPE) return record.title;
		const post = site.getEditedEntityRecord(kind, name, key);
		// `record.title` is the number of a post that has no title.
		return name === TEMPLATE_POST_TYPE
			? editor.__experimentalGetTemplateInfo(post).title
			: post && post.title;
	});
	return (
		<PanelRow>
			<CheckboxControl {...box} label={decodeEntities(title || '') || __('Untitled')} />
		</PanelRow>
	);
}

function describeReach(name: string, count: number): string | undefined {
	if (name === 'site')
		return count === 1
			? __('This change will affect your whole site.')
			: __('These changes will affect your whole site.');
	if (name === TEMPLATE_POST_TYPE)
		return __('This change will affect pages and posts that use this template.');
	return name === 'page' || name === 'post' ? __('The following has been modified.') : undefined;
}

/** The changed records of one kind, each with a check box that decides whether the record is saved. */
export function EntityTypeList({
	list,
	unselectedEntities,
	setUnselectedEntities,
}: Pick<DirtyState, 'unselectedEntities' | 'setUnselectedEntities'> & {
	list: readonly DirtyEntity[];
}) {
	const first = list[0]!;
	const label = useEditor((_editor, site) => site.getEntityConfig(first.kind, first.name)?.label);
	const ofParts = list.length === 1 ? __('Template Part') : __('Template Parts');
	const reach = describeReach(first.name, list.length);
	return (
		<PanelBody
			title={first.name === TEMPLATE_PART_POST_TYPE ? ofParts : decodeEntities(label ?? '')}
		>
			{reach && <PanelRow>{reach}</PanelRow>}
			{list.map((record) => (
				<EntityRecordItem
					key={record.key ?? record.property}
					record={record}
					checked={!unselectedEntities.some((other) => isSameEntity(record, other))}
					onChange={(checked) => setUnselectedEntities(record, checked)}
				/>
			))}
			{first.name === 'globalStyles' && <GlobalStylesChanges record={first} />}
		</PanelBody>
	);
}

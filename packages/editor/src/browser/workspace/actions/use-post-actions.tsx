import type { EntityRecord } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { __, _x, sprintf } from '@veltrane/i18n';
import { type Picture, backup, external, trash } from '@veltrane/icons';
import { addQueryArgs } from '@veltrane/url';
import { type ComponentType, useMemo } from 'react';
import {
	PATTERN_POST_TYPE,
	TEMPLATE_PART_POST_TYPE,
	TEMPLATE_POST_TYPES,
} from '../../../store/constants';
import { isTemplateRevertable } from '../../store/templates';
import { useEditor } from '../basics/use-editor';
import {
	DeleteDialog,
	type DialogProps,
	DuplicatePatternDialog,
	DuplicatePostDialog,
	DuplicateTemplatePartDialog,
	RenameDialog,
	ResetDialog,
	TrashDialog,
	duplicateLabel,
} from './dialogs';
import { type Items, isRenamable, isTemplatePartRevertable, isTemplateRemovable } from './items';
import { deleteForGood, restore } from './operations';

type Done = (items: Items) => void;

/** An action that applies to a whole post. It runs at once, or opens a dialog. */
export type PostAction = {
	id: string;
	label: string | ((items: Items) => string);
	isPrimary?: boolean;
	icon?: Picture;
	supportsBulk?: boolean;
	isEligible?: (item: EntityRecord) => boolean;
} & (
	| { callback: (items: Items, onDone?: Done) => unknown }
	| { RenderModal: ComponentType<DialogProps>; modalHeader?: string; hideModalHeader?: boolean }
);

export type OnActionPerformed = (id: string, items: Items) => void;

const isTrashed = ({ status }: EntityRecord) => status === 'trash';
const isKept = (item: EntityRecord) => !isTrashed(item);
const isPart = ({ type }: EntityRecord) => type === TEMPLATE_PART_POST_TYPE;
const countRevisions = ({ _links }: EntityRecord): number =>
	_links?.['version-history']?.[0]?.count ?? 0;
const lastRevisionOf = ({ _links }: EntityRecord) => _links?.['predecessor-version']?.[0]?.id;

export const duplicateTemplatePartAction: PostAction = {
	id: 'duplicate-template-part',
	get label() {
		return duplicateLabel();
	},
	get modalHeader() {
		return _x('Duplicate template part', 'action label');
	},
	isEligible: isPart,
	RenderModal: DuplicateTemplatePartDialog,
};

export const duplicatePatternAction: PostAction = {
	id: 'duplicate-pattern',
	get label() {
		return duplicateLabel();
	},
	get modalHeader() {
		return _x('Duplicate pattern', 'action label');
	},
	isEligible: (item) => !isPart(item),
	RenderModal: DuplicatePatternDialog,
};

/** Undefined, because patterns can't be exported. @public */
export const exportPatternAsJSONAction = undefined;

function listActions(
	registry: Registry,
	type: string,
	isViewable: boolean,
	hasRevisions: boolean,
): PostAction[] {
	const isTemplate = TEMPLATE_POST_TYPES.includes(type);
	const isPattern = type === PATTERN_POST_TYPE;
	const canDuplicate = Boolean((globalThis as { IS_TESSARO_PLUGIN?: boolean }).IS_TESSARO_PLUGIN);
	const atOnce = (work: typeof restore) => async (items: Items, onDone?: Done) => {
		if (await work(registry, items)) onDone?.(items);
	};
	const confirmed = { hideModalHeader: true, supportsBulk: true };
	const offered: (PostAction | false)[] = [
		isViewable && {
			id: 'view-post',
			label: __('View'),
			isPrimary: true,
			icon: external,
			isEligible: isKept,
			callback(items, onDone) {
				window.open(items[0].link, '_blank');
				onDone?.(items);
			},
		},
		hasRevisions && {
			id: 'view-post-revisions',
			/* translators: %s: the number of revisions. */
			label: ([item]) => sprintf(__('View revisions (%s)'), countRevisions(item)),
			isEligible: (item) =>
				isKept(item) && Boolean(lastRevisionOf(item)) && countRevisions(item) > 1,
			callback(items, onDone) {
				document.location.href = addQueryArgs('revision.php', {
					revision: lastRevisionOf(items[0]),
				});
				onDone?.(items);
			},
		},
		canDuplicate &&
			!isTemplate &&
			!isPattern && {
				id: 'duplicate-post',
				label: duplicateLabel(),
				isEligible: isKept,
				RenderModal: DuplicatePostDialog,
			},
		isTemplate && duplicateTemplatePartAction,
		isPattern && duplicatePatternAction,
		{ id: 'rename-post', label: __('Rename'), isEligible: isRenamable, RenderModal: RenameDialog },
		isTemplate
			? {
					id: 'reset-template',
					label: __('Reset'),
					icon: backup,
					...confirmed,
					isEligible: (item) =>
						isPart(item) ? isTemplatePartRevertable(item) : isTemplateRevertable(item),
					RenderModal: ResetDialog,
				}
			: {
					id: 'restore',
					label: __('Restore'),
					isPrimary: true,
					icon: backup,
					supportsBulk: true,
					isEligible: isTrashed,
					callback: atOnce(restore),
				},
		isTemplate || isPattern
			? {
					id: 'delete-post',
					label: __('Delete'),
					isPrimary: true,
					icon: trash,
					...confirmed,
					isEligible: (item) =>
						TEMPLATE_POST_TYPES.includes(item.type)
							? isTemplateRemovable(item)
							: item.type === PATTERN_POST_TYPE,
					RenderModal: DeleteDialog,
				}
			: {
					id: 'move-to-trash',
					label: __('Move to Trash'),
					isPrimary: true,
					icon: trash,
					...confirmed,
					isEligible: (item) => isKept(item) && item.status !== 'auto-draft',
					RenderModal: TrashDialog,
				},
		!isTemplate && {
			id: 'permanently-delete',
			label: __('Permanently delete'),
			supportsBulk: true,
			isEligible: isTrashed,
			callback: atOnce(deleteForGood),
		},
	];
	return offered.filter((action) => action !== false);
}

function withReport(action: PostAction, report: OnActionPerformed): PostAction {
	const andReport =
		(first?: Done): Done =>
		(items) => {
			first?.(items);
			report(action.id, items);
		};
	return 'callback' in action
		? { ...action, callback: (items, onDone) => action.callback(items, andReport(onDone)) }
		: {
				...action,
				RenderModal: (props) => (
					<action.RenderModal {...props} onActionPerformed={andReport(props.onActionPerformed)} />
				),
			};
}

/** Returns the actions for posts of a type, or none until the site has described the type. */
export function usePostActions(
	postType: string,
	onActionPerformed?: OnActionPerformed,
): readonly PostAction[] {
	const registry = useRegistry();
	const type = useEditor((_editor, site) => site.getPostType(postType));
	const [isKnown, isViewable, hasRevisions] = [
		Boolean(type),
		Boolean(type?.viewable),
		Boolean(type?.supports?.revisions),
	];
	return useMemo(() => {
		const actions = isKnown ? listActions(registry, postType, isViewable, hasRevisions) : [];
		return onActionPerformed
			? actions.map((action) => withReport(action, onActionPerformed))
			: actions;
	}, [registry, postType, isKnown, isViewable, hasRevisions, onActionPerformed]);
}

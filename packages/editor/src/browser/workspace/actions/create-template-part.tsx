import { type Block, serialize } from '@veltrane/blocks';
import {
	Icon,
	Modal,
	TextControl,
	__experimentalRadio as Radio,
	__experimentalRadioGroup as RadioGroup,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { useInstanceId } from '@veltrane/compose';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { check } from '@veltrane/icons';
import { useState } from 'react';
import {
	TEMPLATE_PART_AREA_DEFAULT_CATEGORY,
	TEMPLATE_PART_POST_TYPE,
} from '../../../store/constants';
import { FormButtons } from '../basics/form-buttons';
import { useEditor } from '../basics/use-editor';
import { useWork } from '../basics/use-work';
import { tellFailure } from './operations';
import { getCleanTemplatePartSlug, getUniqueTemplatePartTitle } from './template-part-names';

const ALL_PARTS = ['postType', TEMPLATE_PART_POST_TYPE, { per_page: -1 }] as const;

export const useExistingTemplateParts = () =>
	useEditor((_editor, site) => site.getEntityRecords(...ALL_PARTS));

export interface CreateTemplatePartProps {
	defaultTitle?: string;
	defaultArea?: string;
	blocks?: Block[];
	confirmLabel?: string;
	closeModal: () => void;
	onCreate: (templatePart: EntityRecord) => unknown;
	onError?: () => void;
}

/** The form that creates a template part from blocks. `onCreate` and `onError` have to close it. */
export function CreateTemplatePartModalContents({
	defaultTitle = '',
	defaultArea = TEMPLATE_PART_AREA_DEFAULT_CATEGORY,
	blocks = [],
	confirmLabel = __('Add'),
	closeModal,
	onCreate,
	onError,
}: CreateTemplatePartProps) {
	const registry = useRegistry();
	const [name, setName] = useState(defaultTitle);
	const [area, setArea] = useState(defaultArea);
	const instance = useInstanceId(CreateTemplatePartModalContents);
	const areas = useEditor((editor) => editor.__experimentalGetDefaultTemplatePartAreas());
	const existing = useExistingTemplateParts();
	const [isBusy, submit] = useWork(async () => {
		if (!name) return;
		try {
			const parts =
				existing ?? (await registry.resolveSelect(coreStore).getEntityRecords(...ALL_PARTS));
			const title = getUniqueTemplatePartTitle(name, parts ?? []);
			const part = {
				slug: getCleanTemplatePartSlug(title),
				title,
				content: serialize(blocks),
				area,
			};
			await onCreate(
				(await registry
					.dispatch(coreStore)
					.saveEntityRecord('postType', TEMPLATE_PART_POST_TYPE, part, { throwOnError: true }))!,
			);
		} catch (error) {
			tellFailure(registry, error, __('An error occurred while creating the template part.'));
			onError?.();
		}
	});
	return (
		<VStack as="form" spacing={4} onSubmit={submit}>
			<TextControl autoFocus required label={__('Name')} value={name} onChange={setName} />
			<div id={`editor-create-template-part-modal__area-selection-${instance}`}>
				<RadioGroup label={__('Area')} value={area} onChange={setArea}>
					{areas.map((option) => (
						<Radio key={option.area} value={option.area} description={option.description}>
							<Icon icon={option.icon} />
							{option.label}
							{option.area === area && <Icon icon={check} />}
						</Radio>
					))}
				</RadioGroup>
			</div>
			<FormButtons label={confirmLabel} isBusy={isBusy} isDisabled={!name} onCancel={closeModal} />
		</VStack>
	);
}

export function CreateTemplatePartModal({
	modalTitle,
	...props
}: CreateTemplatePartProps & { modalTitle?: string }) {
	const defaultTitle = useEditor(
		(_editor, site) => site.getPostType(TEMPLATE_PART_POST_TYPE)?.labels?.add_new_item,
	);
	return (
		<Modal
			title={modalTitle ?? defaultTitle}
			overlayClassName="editor-create-template-part-modal"
			onRequestClose={props.closeModal}
		>
			<CreateTemplatePartModalContents {...props} />
		</Modal>
	);
}

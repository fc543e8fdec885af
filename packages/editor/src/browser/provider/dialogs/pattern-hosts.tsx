import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { DuplicatePatternModal, RenamePatternModal } from '@veltrane/patterns/browser';
import { PATTERN_POST_TYPE } from '../../../store/constants';
import { store } from '../../store';
import { getItemText } from '../../workspace/actions/items';

/** Returns the edited pattern if the dialog with this name is open. */
const usePatternFor = (modalName: string): EntityRecord | false =>
	useSelect(
		(select) =>
			select(interfaceStore).isModalActive(modalName) &&
			select(store).getCurrentPostType() === PATTERN_POST_TYPE &&
			select(coreStore).getEditedEntityRecord(
				'postType',
				PATTERN_POST_TYPE,
				select(store).getCurrentPostId()!,
			),
		[modalName],
	);

export function PatternRenameHost() {
	const pattern = usePatternFor(PatternRenameHost.modalName);
	const { closeModal } = useDispatch(interfaceStore);
	return pattern && <RenamePatternModal pattern={pattern} onClose={closeModal} />;
}

PatternRenameHost.modalName = 'editor/pattern-rename';

export function PatternDuplicateHost() {
	const pattern = usePatternFor(PatternDuplicateHost.modalName);
	const { closeModal } = useDispatch(interfaceStore);
	return (
		pattern && (
			<DuplicatePatternModal
				pattern={{ ...pattern, content: getItemText(pattern, 'content') }}
				onClose={closeModal}
				onSuccess={() => closeModal()}
			/>
		)
	);
}

PatternDuplicateHost.modalName = 'editor/pattern-duplicate';

import { BlockRemovalWarningModal } from '@veltrane/block-editor/browser';
import { useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import { store } from '../../store';
import { getDeletionRules } from './deletion-rules';

/** Asks the user before blocks of a template or a pattern are deleted on which other posts rely. */
export function BlockDeletionWarnings() {
	const postType = useSelect((select) => select(store).getCurrentPostType() ?? '', []);
	const rules = useMemo(() => getDeletionRules(postType), [postType]);
	return <BlockRemovalWarningModal rules={rules} />;
}

import { BlockRemovalWarningModal } from '@veltrane/block-editor/browser';
import { useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import { store } from '../../store';
import { getDeletionRules } from './deletion-rules';

/** Asks before blocks go that the places of a template or a pattern rely on. */
export function BlockDeletionWarnings() {
	const postType = useSelect((select) => select(store).getCurrentPostType() ?? '', []);
	const rules = useMemo(() => getDeletionRules(postType), [postType]);
	return <BlockRemovalWarningModal rules={rules} />;
}

import {
	Button,
	Modal,
	__experimentalHStack as HStack,
	__experimentalText as Text,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { useEffect } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Dispatch, Selectors } from '../../store/actions/thunk';
import type { BlockRemovalRule } from '../../store/state/types';

/**
 * While this component is mounted, blocks that one of the rules objects to are only removed after the user
 * has agreed.
 */
export function BlockRemovalWarningModal({ rules }: { rules: readonly BlockRemovalRule[] }) {
	const actions = unlock<Dispatch>(useRegistry().dispatch(store));
	const prompt = useSelect((select) => unlock<Selectors>(select(store)).getRemovalPromptData(), []);
	useEffect(() => {
		actions.setBlockRemovalRules(rules);
		return () => {
			actions.setBlockRemovalRules();
			actions.clearBlockRemovalPrompt();
		};
	}, [actions, rules]);
	if (!prompt) return null;

	const close = () => actions.clearBlockRemovalPrompt();
	const remove = () => {
		close();
		actions.privateRemoveBlocks(prompt.clientIds, prompt.selectPrevious, true);
	};
	return (
		<Modal role="alertdialog" title={__('Be careful!')} onRequestClose={close}>
			<VStack spacing={6}>
				<Text>{prompt.message}</Text>
				<HStack justify="flex-end">
					<Button variant="tertiary" onClick={close}>
						{__('Cancel')}
					</Button>
					<Button variant="primary" onClick={remove}>
						{__('Delete')}
					</Button>
				</HStack>
			</VStack>
		</Modal>
	);
}

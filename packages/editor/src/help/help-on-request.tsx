import { subscribeShowEditorHelp } from '@veltrane/host';
import { type ReactNode, useEffect, useState } from 'react';
import { EditorHelpTopics } from './views';

/** Opens the help when the host asks for it. */
export function HelpOnRequest({ showSupport }: { showSupport: boolean }): ReactNode {
	const [stage, setStage] = useState<'unasked' | 'shown' | 'closed'>('unasked');
	useEffect(() => {
		const subscription = subscribeShowEditorHelp(() => setStage('shown'));
		return () => subscription.remove();
	}, []);
	const close = () => setStage('closed');
	return (
		stage !== 'unasked' && (
			<EditorHelpTopics
				isVisible={stage === 'shown'}
				onClose={close}
				close={close}
				showSupport={showSupport}
			/>
		)
	);
}

import { Notice } from '@veltrane/components/browser';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { store as noticesStore } from '@veltrane/notices';
import './shell.css';

/** What the editor has to tell, in a corner of the element around. */
export function Notices() {
	const registry = useRegistry();
	return (
		<div className="shell__notices">
			{useSelect((select) => select(noticesStore).getNotices(), []).map(
				({ id, status, content }) => (
					<Notice
						key={id}
						status={status}
						onRemove={() => registry.dispatch(noticesStore).removeNotice(id)}
					>
						{content}
					</Notice>
				),
			)}
		</div>
	);
}

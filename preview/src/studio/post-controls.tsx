import { useEffect, useState } from 'react';

import type { Host, HostState } from '../host/host';

/** Controls that request the post from the editor, show its HTML and replace it. */
export function PostControls({ host, state }: { host: Host; state: HostState }) {
	const { handedOver } = state;
	const [html, setHtml] = useState('');
	useEffect(() => {
		if (handedOver) setHtml(handedOver.html);
	}, [handedOver]);

	return (
		<section className="post">
			<div className="row">
				<h2>Post</h2>
				<button type="button" onClick={() => void host.requestHtml()}>
					Ask for it
				</button>
			</div>
			{handedOver && (
				<p className="facts">
					<strong>{handedOver.title || 'No title'}</strong>
					<span className={handedOver.changed ? 'changed' : ''}>
						{handedOver.changed ? 'changed' : 'unchanged'}
					</span>
					<span>{handedOver.counts.wordCount} words</span>
					<span>{handedOver.counts.characterCount} characters</span>
					<span>{handedOver.counts.paragraphCount} paragraphs</span>
					<span>{handedOver.counts.blockCount} blocks</span>
				</p>
			)}
			<textarea
				aria-label="HTML of the post"
				placeholder="The HTML stands here when the editor has handed it over."
				spellCheck={false}
				value={html}
				onChange={({ target }) => setHtml(target.value)}
			/>
			<div className="row">
				<button type="button" onClick={() => host.emit('updateHtml', { html })}>
					Replace the post with this
				</button>
			</div>
			<label className="check">
				<input
					type="checkbox"
					checked={state.isConnected}
					onChange={({ target }) => host.connect(target.checked)}
				/>
				Connected to the network
			</label>
		</section>
	);
}

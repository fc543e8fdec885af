import { useEffect, useState } from 'react';

import type { Host, HostState } from '../host/host';
import { builtInMedia } from '../host/site/media';

const picture = builtInMedia[2]!;

/** Asks for the post and shows it, and sends the editor what a host can send. */
export function PostControls({ host, state }: { host: Host; state: HostState }) {
	const { handedOver } = state;
	const [html, setHtml] = useState('');
	const [notice, setNotice] = useState('Saved a moment ago');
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
				<button
					type="button"
					onClick={() =>
						host.emit('mediaAppend', {
							mediaType: picture.type,
							mediaId: picture.id,
							mediaUrl: picture.url,
						})
					}
				>
					Append a picture
				</button>
			</div>
			<form
				className="row"
				onSubmit={(event) => {
					event.preventDefault();
					host.emit('showNotice', { message: notice });
				}}
			>
				<input
					aria-label="Notice"
					value={notice}
					onChange={({ target }) => setNotice(target.value)}
				/>
				<button type="submit">Send notice</button>
			</form>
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

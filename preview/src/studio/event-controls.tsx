import type { HostEventName, HostEvents } from '@veltrane/host';
import { useState, type FormEvent } from 'react';

import type { Host } from '../host/host';
import { builtInMedia } from '../host/site/media';

const picture = builtInMedia[2]!;

/** The events that other controls send, or that the host sends as the answer to a request. */
type SentElsewhere =
	| 'connectionStatusChange'
	| 'mediaUpload'
	| 'onRedoPressed'
	| 'onUndoPressed'
	| 'postHasBeenJustSaved'
	| 'preferredColorScheme'
	| 'replaceBlock'
	| 'requestGetHtml'
	| 'showEditorHelp'
	| 'toggleHTMLMode'
	| 'updateCapabilities'
	| 'updateEditorSettings'
	| 'updateHtml';
type Name = Exclude<HostEventName, SentElsewhere>;

const events: { [Key in Name]: [label: string, example?: HostEvents[Key]] } = {
	showNotice: ['Show a notice', { message: 'Saved a moment ago' }],
	mediaAppend: [
		'Append a picture',
		{ mediaType: picture.type, mediaId: picture.id, mediaUrl: picture.url },
	],
	onContentUpdate: ['Share a text into the post', { content: 'From my notes\n\nBuy **lemons**.' }],
	setTitle: ['Set the title', { title: 'An evening by the sea' }],
	setFocusOnTitle: ['Put the caret into the title'],
	featuredImageIdNativeUpdated: ['Set the featured image', { featuredImageId: 1 }],
	mediaSave: ['Report on saving a file', { mediaId: 1, state: 5, progress: 0.5 }],
	notifyModalClosed: ['Close the sheets (Android)'],
};

/** A form that sends any other event of the host, with a payload that can be edited first. */
export function EventControls({ host }: { host: Host }) {
	const [name, setName] = useState<Name>('showNotice');
	const [, example] = events[name];

	function send(event: FormEvent<HTMLFormElement>) {
		event.preventDefault();
		const field = event.currentTarget.querySelector('textarea');
		let payload: unknown;
		try {
			payload = field ? JSON.parse(field.value) : undefined;
		} catch (error) {
			field!.setCustomValidity((error as Error).message);
			field!.reportValidity();
			return;
		}
		// The payload isn't checked, because a real host can send nonsense too.
		(host.emit as (name: Name, ...payload: unknown[]) => void)(name, ...(field ? [payload] : []));
	}

	return (
		<form className="events" onSubmit={send}>
			<div className="row">
				<select
					aria-label="Event"
					value={name}
					onChange={({ target }) => setName(target.value as Name)}
				>
					{Object.entries(events).map(([value, [label]]) => (
						<option key={value} value={value}>
							{label}
						</option>
					))}
				</select>
				<button type="submit">Send</button>
			</div>
			{example !== undefined && (
				<textarea
					key={name}
					aria-label="Payload"
					spellCheck={false}
					defaultValue={JSON.stringify(example)}
					onChange={({ target }) => target.setCustomValidity('')}
				/>
			)}
		</form>
	);
}

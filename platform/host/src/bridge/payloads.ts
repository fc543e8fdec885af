import type { HostEventName, HostEvents } from './contract';

/**
 * The required type of a field. "any" is for fields in which existing hosts differ, such as ids, which may be
 * numbers or strings.
 */
type Kind = 'string' | 'any';

/** For each event with a payload, the fields without which the event makes no sense. */
const required: {
	[Name in HostEventName as HostEvents[Name] extends void ? never : Name]: Partial<
		Record<keyof HostEvents[Name], Kind>
	>;
} = {
	setTitle: { title: 'string' },
	updateHtml: { html: 'string' },
	replaceBlock: { html: 'string', clientId: 'string' },
	mediaAppend: { mediaType: 'string', mediaId: 'any', mediaUrl: 'string' },
	updateEditorSettings: {},
	updateCapabilities: {},
	showNotice: { message: 'string' },
	onContentUpdate: { content: 'string' },
	mediaUpload: { mediaId: 'any' },
	mediaSave: { mediaId: 'any' },
	featuredImageIdNativeUpdated: { featuredImageId: 'any' },
	connectionStatusChange: { isConnected: 'any' },
	preferredColorScheme: { isPreferredColorSchemeDark: 'any' },
};

function findLack(name: HostEventName, payload: unknown): string | undefined {
	const fields = (required as Partial<Record<HostEventName, object>>)[name];
	if (!fields) return undefined;
	if (typeof payload !== 'object' || payload === null) return 'payload';
	const lacking = Object.entries(fields).find(([field, kind]) => {
		const value: unknown = Reflect.get(payload, field);
		return kind === 'any' ? value == null : typeof value !== kind;
	});
	return lacking && `usable "${lacking[0]}"`;
}

/**
 * The line that was logged last. An event is checked for each of its listeners, but should be logged only
 * once.
 */
let lastLine: string | undefined;

/** Whether an event has all the fields that it needs. If not, the log names the missing one. */
export function isComplete(name: HostEventName, payload: unknown): boolean {
	const lack = findLack(name, payload);
	const line = lack && `The host's event "${name}" is refused: it has no ${lack}.`;
	if (line && line !== lastLine) {
		console.warn(line);
		lastLine = line;
		queueMicrotask(() => (lastLine = undefined));
	}
	return !lack;
}

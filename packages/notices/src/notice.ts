export type NoticeStatus = 'info' | 'success' | 'warning' | 'error';

/** Where notices are shown when nobody says otherwise: over the whole editor. */
export const DEFAULT_CONTEXT = 'global';
export const DEFAULT_STATUS: NoticeStatus = 'info';

export type NoticeAction = { label: string } & ({ onClick: () => void } | { url: string });

export interface Notice {
	id: string;
	status: NoticeStatus;
	content: string;
	/** What a screen reader is to say; null when it is to say nothing. */
	spokenMessage: string | null;
	/** The content is markup, which the caller vouches for. */
	__unstableHTML?: boolean;
	isDismissible: boolean;
	actions: readonly NoticeAction[];
	/** "default" stays until it is dismissed, "snackbar" goes by itself. */
	type: string;
	icon: unknown;
	explicitDismiss: boolean;
	onDismiss?: () => void;
}

export interface NoticeOptions extends Partial<
	Omit<Notice, 'status' | 'content' | 'spokenMessage'>
> {
	context?: string;
	/** False keeps a screen reader from saying the content. */
	speak?: boolean;
}

/** One count for all contexts: an id made here is given to a single notice. */
let lastNumber = 0;

export function makeNotice(
	status: NoticeStatus,
	content: unknown,
	{
		context = DEFAULT_CONTEXT,
		id = `${context}${++lastNumber}`,
		speak = true,
		isDismissible = true,
		actions = [],
		type = 'default',
		__unstableHTML,
		icon = null,
		explicitDismiss = false,
		onDismiss,
	}: NoticeOptions,
): Notice {
	const text = String(content);
	return {
		id,
		status,
		content: text,
		spokenMessage: speak ? text : null,
		__unstableHTML,
		isDismissible,
		actions,
		type,
		icon,
		explicitDismiss,
		onDismiss,
	};
}

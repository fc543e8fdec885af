export type NoticeStatus = 'info' | 'success' | 'warning' | 'error';

/** The context of notices that are shown over the whole editor. */
export const DEFAULT_CONTEXT = 'global';
export const DEFAULT_STATUS: NoticeStatus = 'info';

export type NoticeAction = { label: string } & ({ onClick: () => void } | { url: string });

export interface Notice {
	id: string;
	status: NoticeStatus;
	content: string;
	/** The text that a screen reader announces, or null for none. */
	spokenMessage: string | null;
	/** Whether the content is markup. The caller is responsible for its safety. */
	__unstableHTML?: boolean;
	isDismissible: boolean;
	actions: readonly NoticeAction[];
	/** A "default" notice stays until the user dismisses it, and a "snackbar" disappears by itself. */
	type: string;
	icon: unknown;
	explicitDismiss: boolean;
	onDismiss?: () => void;
}

export interface NoticeOptions extends Partial<
	Omit<Notice, 'status' | 'content' | 'spokenMessage'>
> {
	context?: string;
	/** Whether a screen reader announces the content. True if absent. */
	speak?: boolean;
}

/** The number in the last generated id. All contexts share it, so that each generated id is used only once. */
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

/** What form controls take on every system, whether or not a phone has a use for it. */
export interface ControlProps<Help = string> {
	instanceId?: number | string;
	help?: Help;
	hideLabelFromVision?: boolean;
	className?: string;
}

/** Names a control, and the text that explains it. */
export function describeControl(kind: string, { instanceId, help }: ControlProps<unknown>) {
	const id = instanceId === undefined ? undefined : `inspector-${kind}-control-${instanceId}`;
	return { id, 'aria-describedby': id && help ? `${id}__help` : undefined };
}

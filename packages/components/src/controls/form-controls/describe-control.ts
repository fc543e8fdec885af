/** The properties that form controls accept on every platform, even if a phone ignores them. */
export interface ControlProps<Help = string> {
	instanceId?: number | string;
	help?: Help;
	hideLabelFromVision?: boolean;
	className?: string;
}

/** Returns the attributes that identify a control and refer to its help text. */
export function describeControl(kind: string, { instanceId, help }: ControlProps<unknown>) {
	const id = instanceId === undefined ? undefined : `inspector-${kind}-control-${instanceId}`;
	return { id, 'aria-describedby': id && help ? `${id}__help` : undefined };
}

import { doAction } from '@veltrane/hooks';

export interface DeprecationOptions {
	/** The version that declared the feature deprecated. */
	since?: string;
	/** The version from which the feature will be missing. */
	version?: string;
	alternative?: string;
	/** The name of the plug-in that removes the feature. It is mentioned only together with `version`. */
	plugin?: string;
	link?: string;
	hint?: string;
}

/** The messages reported so far. */
export const logged: Record<string, true> = Object.create(null);

/**
 * Runs the action "deprecated" with the feature, the options and the message, but only once for each message.
 */
export function deprecated(feature: string, options: DeprecationOptions = {}): void {
	const { since, version, alternative, plugin, link, hint } = options;
	const message = [
		`${feature} is deprecated`,
		since && ` since version ${since}`,
		version && ` and will be removed${plugin ? ` from ${plugin}` : ''} in version ${version}`,
		'.',
		alternative && ` Please use ${alternative} instead.`,
		link && ` See: ${link}`,
		hint && ` Note: ${hint}`,
	]
		.filter(Boolean)
		.join('');

	if (!logged[message]) {
		logged[message] = true;
		doAction('deprecated', feature, options, message);
	}
}

/** @public */
export default deprecated;

import { deprecated } from '@veltrane/deprecated';

/** The old scopes of the post editor and the site editor, which now share one. */
const FORMER_SCOPES = ['core/edit-post', 'core/edit-site'];

const FORMER_AREAS: Readonly<Record<string, string>> = {
	'edit-site/template': 'edit-post/document',
	'edit-site/block-inspector': 'edit-post/block',
};

export function normalizeComplementaryAreaScope(scope: string): string {
	if (!FORMER_SCOPES.includes(scope)) {
		return scope;
	}
	deprecated(`${scope} interface scope`, {
		alternative: 'core interface scope',
		hint: 'core/edit-post and core/edit-site are merging.',
		version: '6.6',
	});
	return 'core';
}

export function normalizeComplementaryAreaName(scope: string, name: string): string {
	const alternative = scope === 'core' && Object.hasOwn(FORMER_AREAS, name) && FORMER_AREAS[name];
	if (!alternative) {
		return name;
	}
	deprecated(`${name} sidebar`, { alternative, version: '6.6' });
	return alternative;
}

import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import type { Select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/store';

const TEMPLATE = ['postType', 'vt_template'] as const;

/** Returns the template in which the site shows the post, or undefined while it isn't known. */
export function findPostTemplate(select: Select): EntityRecord | null | undefined {
	const core = select(coreStore);
	const { getCurrentPost, getEditedPostAttribute } = select(editorStore);
	const read = (id: string | number) => core.getEditedEntityRecord(...TEMPLATE, id) || undefined;
	const readDefault = (slug: string) => {
		const id = core.getDefaultTemplateId({ slug });
		return id ? read(id) : null;
	};

	const { id, type, slug } = getCurrentPost();
	if (Number(id) === core.getEntityRecord('root', 'site', undefined)?.page_for_posts) {
		return readDefault('home');
	}
	const chosen: string | undefined = getEditedPostAttribute('template');
	if (chosen) {
		const templates = core.getEntityRecords(...TEMPLATE, { per_page: -1 });
		const found = templates?.find((template) => template.slug === chosen);
		return found && read(found.id);
	}
	const kind = type === 'page' ? 'page' : `single-${type}`;
	return readDefault(slug ? `${kind}-${slug}` : kind);
}

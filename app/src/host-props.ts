import type { EditorProps } from '@veltrane/edit-post';
import type { Capabilities } from '@veltrane/host';
import type { ZephraState } from '@veltrane/zephra';

/**
 * The translations of each source text: a list with one entry for each plural form, or a string if there is
 * only one.
 */
export type HostTranslations = Readonly<Record<string, string | readonly string[]>>;

/**
 * The initial properties that the host passes when it mounts the root view. Later changes to them are
 * ignored.
 */
export interface HostProps {
	/**
	 * A language code in any case, with an optional region and nothing after that. Put "-" before the region:
	 * after "_" it is ignored. `languages/lookup.ts` lists the codes that have translations. Phones have other
	 * names for some of these languages, which the host has to replace, or the editor is English: "zh-Hans-CN"
	 * by "zh-CN", "zh-Hant-TW" by "zh-TW", "es-419" by "es", "iw" by "he", "in" by "id", and "no" by "nb".
	 * "es-CL" and "es-CR" should be replaced by "es" too, because less than a quarter of their texts are
	 * translated.
	 */
	locale?: string;
	/** The host's own translations. They take precedence over the catalogues of every text domain. */
	translations?: HostTranslations;
	capabilities?: Capabilities;
	/**
	 * The post's HTML as the editor last returned it: `<!-- vt:paragraph --><p>Hello</p><!-- /vt:paragraph
	 * -->`.
	 */
	initialData?: string;
	/** The post's title as HTML. If it is absent, the title is "Welcome to Tessaro!". */
	initialTitle?: string;
	/** Whether the post opens in HTML mode. If it is absent, the post opens in the mode that was used last. */
	initialHtmlModeEnabled?: boolean;
	/** The post type: "post" or "page". */
	postType?: string;
	/** The host app's name, which some texts mention. */
	hostAppNamespace?: string;
	featuredImageId?: number;
	/** The styles of the site's theme as JSON. */
	rawStyles?: string;
	/** The settings of the site's theme as JSON. */
	rawFeatures?: string;
	/** Whether a gallery consists of image blocks, as on any current site, or of a list of pictures. */
	galleryWithImageBlocks?: boolean;
	/**
	 * The site's data for the Zephra plug-in. Its `blogId` tells sites apart, so that content for one site
	 * isn't sent to another. If the data is given, the plug-in is only active if `isZephraActive` is true.
	 */
	zephraState?: ZephraState;
}

/**
 * The expected types of those properties that would keep the editor from opening, or be mistaken for a
 * setting, if the host passed a value of another type.
 */
const kinds: Partial<Record<keyof HostProps, 'string' | 'object' | 'boolean'>> = {
	locale: 'string',
	translations: 'object',
	capabilities: 'object',
	initialData: 'string',
	initialTitle: 'string',
	initialHtmlModeEnabled: 'boolean',
	postType: 'string',
	rawStyles: 'string',
	rawFeatures: 'string',
	galleryWithImageBlocks: 'boolean',
	zephraState: 'object',
};

/**
 * Returns the host's properties without the `rootTag` of React Native. Bridges write null for a property that
 * the host left out, so null counts as absent. An empty `postType` does too: the stores couldn't hold the
 * post, and its content would be lost. A value of the wrong type is left out with a warning.
 */
export function readHostProps(given: Record<string, unknown>): HostProps {
	const props: HostProps & Record<string, unknown> = {};
	for (const [name, value] of Object.entries(given)) {
		if (name === 'rootTag' || value == null || (name === 'postType' && value === '')) {
			continue;
		}
		const kind = kinds[name as keyof HostProps];
		if (kind && (typeof value !== kind || Array.isArray(value))) {
			console.warn(`The host's property "${name}" is left out: it isn't of the type ${kind}.`);
			continue;
		}
		props[name] = value;
	}
	if (given.initialTitle !== undefined) {
		// The default title is only for hosts that pass no `initialTitle` at all. If the host passes null,
		// the title is empty.
		props.initialTitle ??= '';
	}
	return props;
}

/**
 * Converts the host's properties to those of the editor. Defaults replace only absent values: an empty title
 * stays empty.
 */
export const toEditorProps = (props: HostProps): Partial<EditorProps> => ({
	initialHtml: props.initialData,
	initialHtmlModeEnabled: props.initialHtmlModeEnabled,
	initialTitle: props.initialTitle ?? 'Welcome to Tessaro!',
	postType: props.postType ?? 'post',
	hostAppNamespace: props.hostAppNamespace,
	featuredImageId: props.featuredImageId,
	capabilities: props.capabilities ?? {},
	rawStyles: props.rawStyles,
	rawFeatures: props.rawFeatures,
	galleryWithImageBlocks: props.galleryWithImageBlocks,
	locale: props.locale,
});

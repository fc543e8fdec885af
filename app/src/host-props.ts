import type { EditorProps } from '@veltrane/edit-post';
import type { Capabilities } from '@veltrane/host';
import type { ZephraState } from '@veltrane/zephra';

/** Translated forms by their source text; a text that has only one may have it without a list. */
export type HostTranslations = Readonly<Record<string, string | readonly string[]>>;

/** What the host passes when it mounts the root view; read once. */
export interface HostProps {
	/** A language code with an optional region after "-" or "_", in any case. */
	locale?: string;
	/** Laid over the catalogues of every text domain. */
	translations?: HostTranslations;
	capabilities?: Capabilities;
	/** The post's HTML, as it was handed over last: `<!-- vt:paragraph --><p>Hello</p><!-- /vt:paragraph -->`. */
	initialData?: string;
	/** HTML too. Without one the post is called "Welcome to Tessaro!". */
	initialTitle?: string;
	/** Shows the post as HTML, or as blocks; as the last one was left where it is absent. */
	initialHtmlModeEnabled?: boolean;
	/** "post" or "page". */
	postType?: string;
	/** The app's name, for the texts that mention it. */
	hostAppNamespace?: string;
	featuredImageId?: number;
	/** The theme's styles tree as JSON text. */
	rawStyles?: string;
	/** The theme's settings tree as JSON text. */
	rawFeatures?: string;
	/** Whether galleries hold blocks, as on any site of today, or a list of pictures. */
	galleryWithImageBlocks?: boolean;
	/**
	 * The site as the plug-in knows it. Its `blogId` keeps what was written for one site from the next. Where it is
	 * given, the plug-in is off unless `isZephraActive` is true.
	 */
	zephraState?: ZephraState;
}

/** The properties whose wrong kind would keep the editor from opening, or be taken for a choice. */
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
 * The host's properties without the platform's mount tag. Bridges write null for what a host left
 * out, so null counts as absent, and so does a value of the wrong kind, which the log names. A type
 * without a name is none: the post would have no place in the stores, and come back empty.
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
		// Only a host that knows no titles gets the default; a post without one stays without.
		props.initialTitle ??= '';
	}
	return props;
}

/** The editor's properties, with defaults for what is absent only: an empty title stays empty. */
export const toEditorProps = ({
	initialData,
	initialTitle = 'Welcome to Tessaro!',
	postType = 'post',
	capabilities = {},
	...given
}: HostProps): Partial<EditorProps> => ({
	initialHtml: initialData,
	initialTitle,
	postType,
	capabilities,
	initialHtmlModeEnabled: given.initialHtmlModeEnabled,
	hostAppNamespace: given.hostAppNamespace,
	featuredImageId: given.featuredImageId,
	rawStyles: given.rawStyles,
	rawFeatures: given.rawFeatures,
	galleryWithImageBlocks: given.galleryWithImageBlocks,
	locale: given.locale,
});

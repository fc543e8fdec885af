import { privateApis } from '@veltrane/components/plain';
import { renderToHTML } from '@veltrane/markup';
import { unlock } from '../lock-unlock';
import { getClassNames, hasAspectRatioClass } from './aspect-ratio';
import type { EmbedAttributes } from './index';
import { VT_EMBED_TYPE, findMoreSuitableBlock } from './providers';

const { kebabCase } = unlock<{ kebabCase(value: unknown): string }>(privateApis);

/** The site's reply for an address that is to be embedded. */
export interface EmbedPreview {
	/** False if the provider can't be embedded. `type` is then missing. */
	html?: string | false;
	type?: string;
	provider_name?: string;
	provider_url?: string;
	title?: string;
	url?: string;
	thumbnail_url?: string;
	/** The HTTP status, if the reply reports a failure. */
	code?: string | number;
}

export function isValidPreview(preview: EmbedPreview | false | undefined): preview is EmbedPreview {
	if (!preview) {
		return false;
	}
	const status = Number(preview.code);
	return !(preview.html === false && !preview.type) && !(status >= 400 && status <= 599);
}

export const isFromVeltrane = (html: EmbedPreview['html']): boolean =>
	typeof html === 'string' && html.includes('class="vt-embedded-content"');

export const getPhotoHtml = ({ url, thumbnail_url: thumbnail, title }: EmbedPreview): string =>
	renderToHTML(
		<p>
			<img src={url || thumbnail} alt={title} width="100%" />
		</p>,
	);

type PreviewAttributes = Pick<Partial<EmbedAttributes>, 'type' | 'providerNameSlug' | 'className'>;

/**
 * Returns the attributes that follow from a preview. If the class names contain an aspect ratio, they stay as
 * they are.
 */
export function getAttributesFromPreview(
	preview: EmbedPreview | undefined,
	title: string,
	className: string | undefined,
	isResponsive: boolean,
	allowResponsive = true,
): PreviewAttributes {
	if (!preview) {
		return {};
	}
	const { html } = preview;
	// Both values become class names. They are converted to kebab case, so that a provider's reply can't add
	// other classes.
	const type = isFromVeltrane(html) ? VT_EMBED_TYPE : kebabCase(String(preview.type ?? 'rich'));
	const providerNameSlug = kebabCase(String(preview.provider_name || title).toLowerCase());
	return {
		...((html || type === 'photo') && { type, providerNameSlug }),
		...(!hasAspectRatioClass(className) && {
			className: getClassNames(html, className, isResponsive && allowResponsive),
		}),
	};
}

/**
 * Returns the attributes, updated with those that follow from the preview. If the address belongs to a known
 * provider, that provider's name is used instead of the preview's.
 */
export function getMergedAttributesWithPreview(
	attributes: EmbedAttributes,
	preview: EmbedPreview | undefined,
	title: string,
	isResponsive: boolean,
): EmbedAttributes {
	const { allowResponsive, className, url = '' } = attributes;
	const told = getAttributesFromPreview(preview, title, className, isResponsive, allowResponsive);
	const provider = 'providerNameSlug' in told && findMoreSuitableBlock(url);
	return { ...attributes, ...told, ...(provider && { providerNameSlug: provider.name }) };
}

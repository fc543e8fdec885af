import { privateApis } from '@veltrane/components/plain';
import { renderToHTML } from '@veltrane/markup';
import { unlock } from '../lock-unlock';
import { getClassNames, hasAspectRatioClass } from './aspect-ratio';
import type { EmbedAttributes } from './index';
import { VT_EMBED_TYPE, findMoreSuitableBlock } from './providers';

const { kebabCase } = unlock<{ kebabCase(value: unknown): string }>(privateApis);

/** What the site's embed proxy tells of an address. */
export interface EmbedPreview {
	/** False, without a `type`, where the provider can't be embedded. */
	html?: string | false;
	type?: string;
	provider_name?: string;
	provider_url?: string;
	title?: string;
	url?: string;
	thumbnail_url?: string;
	/** The status of a failure that came as an answer. */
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

/** What a preview says about its block. Classes that tell a shape already are left as they are. */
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
	// Both become classes, of which a provider may bring none of its choice.
	const type = isFromVeltrane(html) ? VT_EMBED_TYPE : kebabCase(String(preview.type ?? 'rich'));
	const providerNameSlug = kebabCase(String(preview.provider_name || title).toLowerCase());
	return {
		...((html || type === 'photo') && { type, providerNameSlug }),
		...(!hasAspectRatioClass(className) && {
			className: getClassNames(html, className, isResponsive && allowResponsive),
		}),
	};
}

/** The attributes with what the preview says. Who the provider is, a known address says better. */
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

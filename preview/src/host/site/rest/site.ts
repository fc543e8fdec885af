import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';

import { SITE_ADDRESS } from '../address';
import { searchable, theme } from '../content';
import { type MediaType, mediaRecord } from '../media';
import { themePatterns } from './patterns';
import {
	createCollections,
	newPost,
	newTemplate,
	postTypes,
	type SiteRecord,
	taxonomies,
	text,
	user,
} from './records';
import { themeStyles } from './theme';
import { renderBlock } from './rendered-blocks';

export interface Refusal {
	code: string;
	message?: string;
}

type Fields = Record<string, unknown>;

interface Call {
	/** The parts of the request that the groups of the route's pattern have matched. */
	parts: string[];
	query: URLSearchParams;
	data: Fields;
	body?: unknown;
}

/**
 * A pattern for the method and path of a request, such as "GET /vt/v2/posts", and the function that answers
 * it. To refuse a request, the function throws.
 */
export type Route = readonly [pattern: RegExp, answer: (call: Call) => unknown];

const NOT_FOUND: Refusal = { code: 'rest_no_route', message: 'Nothing is found at this address.' };
const NOT_ALLOWED: Refusal = { code: 'rest_forbidden', message: 'You may not do that.' };
const TEXTS = ['title', 'content', 'excerpt'];

function orRefuse<Found>(found: Found | undefined): Found {
	if (found === undefined) throw NOT_FOUND;
	return found;
}

/** Converts the fields of a request to those of a record. Titles are trimmed, as most sites do. */
const asStored = (data: Fields): Fields =>
	Object.fromEntries(
		Object.entries(data).map(([name, value]) => {
			if (!TEXTS.includes(name) || typeof value !== 'string') return [name, value];
			return [name, text(name === 'title' ? value.trim() : value)];
		}),
	);

/**
 * Returns the dates of a post that is changed now. A draft that was never given a date gets the date of its
 * last change.
 */
function getTimes({ status, date, modified }: SiteRecord) {
	const now = new Date().toISOString().slice(0, 19);
	const isFloating = String(status).endsWith('draft') && date === modified;
	return { modified: now, ...(isFloating && { date: now }) };
}

/**
 * The simulated site as the editor's browser edition uses it, without a host. Unlike `Site`, it also saves,
 * autosaves and deletes.
 */
export class RestSite {
	/** The site's records by the name of their route. Collections that are added here get a route too. */
	readonly collections = createCollections();
	readonly settings: Fields = { title: 'The Harbour Journal', page_on_front: 0, page_for_posts: 0 };
	/** All requests so far, each as method, path and query. */
	readonly log: string[] = [];

	/** How many milliseconds an upload takes. */
	uploadTime = 0;

	private readonly themeFiles = createCollections();
	private readonly autosaves = new Map<string, SiteRecord>();
	private readonly refusals = new Map<RegExp, Refusal>();
	private lastId = 1000;

	/**
	 * The first route that matches a request answers it, so routes that override others must be added at the
	 * front.
	 */
	readonly routes: Route[] = [
		[/^OPTIONS /, () => ({ schema: { properties: { title: { title: 'Title' } } } })],
		[/^GET $/, () => ({ name: this.settings.title, home: SITE_ADDRESS, url: SITE_ADDRESS })],
		[/^GET \/vt\/v2\/settings$/, () => this.settings],
		[/^P(?:OS|U)T \/vt\/v2\/settings$/, ({ data }) => Object.assign(this.settings, data)],
		[/^GET \/vt\/v2\/users\/me$/, () => user],
		[/^GET \/vt\/v2\/types$/, () => Object.fromEntries(postTypes.map((type) => [type.slug, type]))],
		[
			/^GET \/vt\/v2\/types\/(\w+)$/,
			({ parts: [name] }) => orRefuse(postTypes.find(({ slug }) => slug === name)),
		],
		[
			/^GET \/vt\/v2\/taxonomies$/,
			() => Object.fromEntries(taxonomies.map((each) => [each.slug, each])),
		],
		[
			/^GET \/vt\/v2\/taxonomies\/(\w+)$/,
			({ parts: [name] }) => orRefuse(taxonomies.find(({ slug }) => slug === name)),
		],
		[
			/^GET \/vt\/v2\/block-renderer\/core\/(.+)$/,
			({ parts: [name], query }) => ({ rendered: renderBlock(name!, query) }),
		],
		[/^GET \/vt\/v2\/(categories|tags)$/, (call) => this.findTerms(call)],
		[/^POST \/vt\/v2\/(categories|tags)$/, (call) => this.createTerm(call)],
		[/^GET \/vt\/v2\/block-patterns\/patterns$/, () => themePatterns],
		[
			/^GET \/vt\/v2\/search$/,
			({ query }) =>
				searchable.filter(({ title }) =>
					title.toLowerCase().includes(query.get('search')?.toLowerCase() ?? ''),
				),
		],
		[/^GET \/vt\/v2\/media$/, (call) => this.findMedia(call)],
		[/^POST \/vt\/v2\/media$/, (call) => this.upload(call)],
		[
			/^GET \/vt\/v2\/themes$/,
			() => {
				const href = `${SITE_ADDRESS}vt/v2/global-styles/401`;
				return [{ ...theme, _links: { 'vt:user-global-styles': [{ href }] } }];
			},
		],
		[/^GET \/vt\/v2\/global-styles\/themes\/\w+$/, () => themeStyles],
		[
			/^GET \/vt\/v2\/templates\/lookup$/,
			({ query }) => this.findTemplate(query.get('slug') ?? '', query.has('ignore_empty')),
		],
		[
			/^GET \/vt\/v2\/([\w-]+\/\d+)\/autosaves$/,
			({ parts: [post] }) => [this.autosaves.get(post!) ?? []].flat(),
		],
		[/^POST \/vt\/v2\/([\w-]+)\/(\d+)\/autosaves$/, (call) => this.autosave(call)],
		[/^GET \/vt\/v2\/([\w-]+)$/, (call) => this.list(call)],
		[/^POST \/vt\/v2\/([\w-]+)$/, (call) => this.create(call)],
		[/^GET \/vt\/v2\/([\w-]+)\/(.+)$/, (call) => this.read(call)],
		[/^P(?:OS|U)T \/vt\/v2\/([\w-]+)\/(.+)$/, (call) => this.update(call)],
		[/^DELETE \/vt\/v2\/([\w-]+)\/(.+)$/, (call) => this.delete(call)],
	];

	/**
	 * `readElsewhere` answers GET requests for which this site has no route, for example with the data of a
	 * phone's site.
	 */
	constructor(private readonly readElsewhere?: (path: string) => Promise<unknown>) {}

	/** Sends all further requests of the editor to this site. */
	connect(): this {
		setFetchHandler((options) => this.request(options));
		return this;
	}

	/** Refuses all requests whose log entry matches the pattern, until the returned function is called. */
	refuse(pattern: RegExp, refusal: Refusal = NOT_ALLOWED): () => void {
		this.refusals.set(pattern, refusal);
		return () => void this.refusals.delete(pattern);
	}

	/** Returns the record as it is stored now. */
	find(collection: string, id: number | string): SiteRecord | undefined {
		return this.collections[collection]?.find((record) => String(record.id) === String(id));
	}

	private async request(options: FetchOptions): Promise<unknown> {
		const { path, url, method = 'GET', data = {}, body, parse = true } = options;
		const { pathname, search, searchParams: query } = new URL(path ?? url ?? '', SITE_ADDRESS);
		const line = `${method} ${decodeURIComponent(pathname).replace(/\/$/, '')}`;
		this.log.push(line + search);
		for (const [pattern, refusal] of this.refusals) {
			if (pattern.test(line + search)) throw refusal;
		}

		let answer: unknown;
		try {
			const [pattern, respond] = orRefuse(this.routes.find(([route]) => route.test(line)));
			const [, ...parts] = pattern.exec(line)!;
			this.publishWhatIsDue();
			answer = await respond({ parts, query, data: JSON.parse(JSON.stringify(data)), body });
			this.publishWhatIsDue();
		} catch (refusal) {
			if (refusal !== NOT_FOUND || method !== 'GET' || !this.readElsewhere) throw refusal;
			answer = await this.readElsewhere(pathname + search);
		}
		const total = String(Array.isArray(answer) ? answer.length : 1);
		const headers = {
			Allow: 'GET, POST, PUT, DELETE',
			'X-VT-Total': total,
			'X-VT-TotalPages': '1',
		};
		const response = Response.json(answer, { headers });
		return parse ? response.json() : response;
	}

	private publishWhatIsDue(): void {
		for (const record of Object.values(this.collections).flat()) {
			if (record.status === 'future' && new Date(record.date as string) <= new Date()) {
				record.status = 'publish';
			}
		}
	}

	private list({ parts: [name] }: Call): SiteRecord[] {
		return orRefuse(this.collections[name!]).filter(({ status }) => status !== 'trash');
	}

	private findTerms(call: Call): SiteRecord[] {
		const include = call.query.get('include')?.split(',');
		const search = call.query.get('search')?.toLowerCase() ?? '';
		return this.list(call).filter(
			({ id, name }) =>
				(include?.includes(String(id)) ?? true) && String(name).toLowerCase().includes(search),
		);
	}

	private createTerm(call: Call): SiteRecord {
		const term = { ...(call.parts[0] === 'categories' && { parent: 0 }), ...call.data } as Fields;
		const known = this.list(call).find(
			({ name, parent }) => name === term.name && parent === term.parent,
		);
		if (known)
			throw { code: 'term_exists', message: 'There is such a term.', data: { term_id: known.id } };
		return this.create({ ...call, data: term });
	}

	private findMedia({ query }: Call): SiteRecord[] {
		const include = query.get('include')?.split(',');
		const type = query.get('media_type') ?? '';
		return this.collections.media!.filter(
			({ id, mime_type: mimeType }) =>
				(include?.includes(String(id)) ?? true) && String(mimeType).startsWith(type),
		);
	}

	private async upload({ body }: Call): Promise<SiteRecord> {
		const file = (body as FormData).get('file') as File;
		const path = `/uploads/${crypto.randomUUID()}/${encodeURIComponent(file.name)}`;
		const url = new URL(path, location.href).href;
		await Promise.all([
			fetch(url, { method: 'PUT', body: file }),
			new Promise((resolve) => setTimeout(resolve, this.uploadTime)),
		]);
		const record = mediaRecord({
			id: ++this.lastId,
			type: file.type.split('/')[0] as MediaType,
			title: file.name.replaceAll('&', '&amp;'),
			url,
		});
		this.collections.media!.unshift(record);
		return record;
	}

	private read({ parts: [name, id], query }: Call): SiteRecord {
		const isOfTheme = query.get('source') === 'theme';
		return orRefuse(
			isOfTheme ? this.themeFiles[name!]?.find((file) => file.id === id) : this.find(name!, id!),
		);
	}

	private create({ parts: [name], data }: Call): SiteRecord {
		const records = orRefuse(this.collections[name!]);
		const type = postTypes.find(({ rest_base: base }) => base === name)?.slug;
		const id = ++this.lastId;
		const blank = type?.startsWith('vt_template')
			? newTemplate((data.slug as string | undefined) ?? `custom-${id}`, type)
			: { ...(type && newPost(id, type)), id };
		const record = { ...blank, ...asStored(data), id: blank.id };
		records.push(record);
		return record;
	}

	private update(call: Call): SiteRecord {
		const [name] = call.parts;
		const record = this.read(call);
		const updated = {
			...record,
			// A saved template belongs to the user, unless the request resets it to the theme's.
			...('source' in record && { source: 'custom' }),
			...('modified' in record && getTimes(record)),
			...asStored(call.data),
			id: record.id,
		};
		this.collections[name!] = this.collections[name!]!.map((old) =>
			old === record ? updated : old,
		);
		return updated;
	}

	/**
	 * Autosaves a post. If the post is a draft of the user, the post itself is updated. Any other post stays
	 * unchanged, and the autosave is stored next to it.
	 */
	private autosave(call: Call): SiteRecord {
		const post = this.read(call);
		if (['draft', 'auto-draft'].includes(post.status as string) && post.author === user.id) {
			return this.update({ ...call, data: { ...call.data, status: 'draft' } });
		}
		const id = ++this.lastId;
		const link = `${SITE_ADDRESS}?p=${post.id}&preview_id=${id}`;
		const version = {
			...asStored(call.data),
			id,
			parent: post.id,
			author: user.id,
			modified: getTimes(post).modified,
			preview_link: link,
		};
		this.autosaves.set(call.parts.join('/'), version);
		return version;
	}

	private delete(call: Call): unknown {
		if (call.query.get('force') !== 'true') {
			return this.update({ ...call, data: { status: 'trash' } });
		}
		const [name] = call.parts;
		const previous = this.read(call);
		this.collections[name!] = this.collections[name!]!.filter((record) => record !== previous);
		return { deleted: true, previous };
	}

	/**
	 * Finds the template that applies to a slug: for "single-post-bread" first the template of that name,
	 * then "single-post", "single" and at last "index".
	 */
	private findTemplate(slug: string, ignoresEmpty: boolean): SiteRecord | undefined {
		const wider = slug.includes('-') ? slug.slice(0, slug.lastIndexOf('-')) : 'index';
		const found = this.find('templates', `plain//${slug}`);
		if (found && !(ignoresEmpty && !(found.content as { raw: string }).raw)) return found;
		return slug === 'index' ? orRefuse(found) : this.findTemplate(wider, ignoresEmpty);
	}
}

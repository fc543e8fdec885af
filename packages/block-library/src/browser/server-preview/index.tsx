import {
	type BlockAttributeValues,
	__experimentalSanitizeBlockAttributes as sanitizeAttributes,
	getBlockType,
} from '@veltrane/blocks';
import { Placeholder, Spinner } from '@veltrane/components/browser';
import { useSelect } from '@veltrane/data/react';
import { type FetchOptions, apiFetch } from '@veltrane/fetch';
import { __, sprintf } from '@veltrane/i18n';
import { type ComponentType, type ReactNode, useEffect, useRef, useState } from 'react';
import { ThemedPage } from '../themed-page';
import { type QueryArgs, removeBlockSupportAttributes, rendererPath } from './request';

interface Failure {
	error: true;
	errorMsg: string;
}

export interface ServerBlockPreviewProps {
	block: string;
	attributes?: BlockAttributeValues;
	className?: string;
	/** With "POST", the attributes are sent in the request's body instead of its address. */
	httpMethod?: string;
	urlQueryArgs?: QueryArgs;
	skipBlockSupportAttributes?: boolean;
	EmptyResponsePlaceholder?: ComponentType<ServerBlockPreviewProps>;
	ErrorResponsePlaceholder?: ComponentType<ServerBlockPreviewProps & { response: Failure }>;
	/** Gets the last rendered markup as its children. */
	LoadingResponsePlaceholder?: ComponentType<
		ServerBlockPreviewProps & { showLoader: boolean; children?: ReactNode }
	>;
}

const PAUSE = 500;
const PATIENCE = 1000;

const Empty = ({ className }: ServerBlockPreviewProps) => (
	<Placeholder className={className}>{__('Block rendered as empty.')}</Placeholder>
);

const Failed = ({ className, response }: ServerBlockPreviewProps & { response: Failure }) => (
	<Placeholder className={className}>
		{
			/* translators: %s: an error message. */ sprintf(
				__('Error loading block: %s'),
				response.errorMsg,
			)
		}
	</Placeholder>
);

const Loading = ({ showLoader, children }: { showLoader: boolean; children?: ReactNode }) => (
	<div style={{ position: 'relative' }}>
		{showLoader && (
			<div style={{ position: 'absolute', top: '50%', left: '50%', marginTop: -9, marginLeft: -9 }}>
				<Spinner />
			</div>
		)}
		<div style={{ opacity: showLoader ? 0.3 : 1 }}>{children}</div>
	</div>
);

function toRequest({
	block,
	attributes,
	httpMethod,
	urlQueryArgs,
	skipBlockSupportAttributes,
}: ServerBlockPreviewProps): FetchOptions {
	const declared = attributes && sanitizeAttributes(block, attributes);
	const sent =
		(skipBlockSupportAttributes ? removeBlockSupportAttributes(declared) : declared) ?? null;
	return httpMethod === 'POST'
		? { method: 'POST', path: rendererPath(block, null, urlQueryArgs), data: { attributes: sent } }
		: { method: 'GET', path: rendererPath(block, sent, urlQueryArgs) };
}

async function render(request: FetchOptions): Promise<string | Failure> {
	try {
		const rendered = (await apiFetch<{ rendered?: unknown } | undefined>(request))?.rendered;
		return typeof rendered === 'string'
			? rendered
			: { error: true, errorMsg: __('The response is not a valid JSON response.') };
	} catch (error) {
		return { error: true, errorMsg: (error as Error).message };
	}
}

/**
 * Shows a block as the site renders it. The markup is requested at once, and again when the attributes have
 * stopped changing.
 */
export function ServerBlockPreviewBase(props: ServerBlockPreviewProps) {
	const {
		block,
		className,
		EmptyResponsePlaceholder = Empty,
		ErrorResponsePlaceholder = Failed,
		LoadingResponsePlaceholder = Loading,
	} = props;
	const [response, setResponse] = useState<string | Failure>();
	const [wait, setWait] = useState<'short' | 'long' | undefined>('short');
	// The request is compared as a text, because callers create new attributes at each rendering.
	const request = JSON.stringify(toRequest(props));
	const hasAsked = useRef(false);
	useEffect(() => {
		let stands = true;
		async function ask(): Promise<void> {
			hasAsked.current = true;
			setWait('short');
			timer = setTimeout(() => setWait('long'), PATIENCE);
			const answer = await render(JSON.parse(request));
			if (!stands) return;
			clearTimeout(timer);
			setResponse(answer);
			setWait(undefined);
		}
		let timer = setTimeout(ask, hasAsked.current ? PAUSE : 0);
		return () => {
			stands = false;
			clearTimeout(timer);
		};
	}, [request]);

	const markup = typeof response === 'string' && response && (
		<ThemedPage html={response} title={getBlockType(block)?.title} type={className} />
	);
	if (wait)
		return (
			<LoadingResponsePlaceholder {...props} showLoader={wait === 'long'}>
				{markup}
			</LoadingResponsePlaceholder>
		);
	if (typeof response === 'object')
		return <ErrorResponsePlaceholder {...props} response={response} />;
	return markup || <EmptyResponsePlaceholder {...props} />;
}

/** Shows a block as the site renders it in the open post, whose id is sent along. */
export function ServerBlockPreview({ urlQueryArgs, ...props }: ServerBlockPreviewProps) {
	const postId: unknown = useSelect((select) => select('core/editor')?.getCurrentPostId(), []);
	return (
		<ServerBlockPreviewBase
			{...props}
			urlQueryArgs={{
				...(typeof postId === 'number' && postId !== 0 && { post_id: postId }),
				...urlQueryArgs,
			}}
		/>
	);
}

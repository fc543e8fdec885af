import { RecursionProvider, useSettings } from '@veltrane/block-editor';
import {
	type BlockCanvasProps,
	type Layout,
	BlockList,
	ExperimentalBlockCanvas,
	LayoutStyle,
	useFlashEditableBlocks,
	useLayoutClasses,
	useLayoutStyles,
	__experimentalUseResizeCanvas as useResizeCanvas,
	__unstableUseTypewriter as useTypewriter,
	__unstableUseTypingObserver as useTypingObserver,
} from '@veltrane/block-editor/browser';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { useMergeRefs, useResizeObserver, useViewportMatch } from '@veltrane/compose';
import { EMPTY_OBJECT } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { clsx } from 'clsx';
import { useEffect, useId, useMemo, useState } from 'react';
import {
	GLOBAL_POST_TYPES,
	NAVIGATION_POST_TYPE,
	PATTERN_POST_TYPE,
	TEMPLATE_POST_TYPE,
} from '../../../store/constants';
import { PostTitle, type PostTitleHandle } from '../../../title/post-title';
import { store } from '../../store';
import { useEditor } from '../basics/use-editor';
import { getLayouts, readPostContent } from './layouts';
import { ResizableEditor } from './resizable-editor';
import { EditTemplateBlocksNotification, useSelectNearestEditableBlock } from './template-clicks';

export interface VisualEditorProps extends Pick<
	BlockCanvasProps,
	'styles' | 'iframeProps' | 'contentRef'
> {
	/** Whether the title of a new, empty post gets the focus. */
	autoFocus?: boolean;
	disableIframe?: boolean;
	className?: string;
}

const ROOT = '.block-editor-block-list__layout.is-root-container';
const POST_CONTENT = 'core/post-content';
const WIDE = 'max-width:var(--vt--style--global--wide-size);';
const CENTRED = 'margin-left:auto;margin-right:auto;';
const IN_FLOW = ':where(.is-layout-flow) > :not(.alignleft):not(.alignright)';
const ALIGNED_ROOT = [
	`.is-root-container.alignwide{${WIDE}${CENTRED}}`,
	`.is-root-container.alignwide${IN_FLOW}{${WIDE}}`,
	`.is-root-container.alignfull{max-width:none;${CENTRED}}`,
	`.is-root-container.alignfull${IN_FLOW}{max-width:none;}`,
].join('\n');

const useSurroundings = () =>
	useEditor((editor, site, select) => {
		const settings = editor.getEditorSettings();
		const theme = select(blockEditorStore).getSettings();
		const [postType, templateId] = [editor.getCurrentPostType()!, editor.getCurrentTemplateId()];
		const knowsTemplate =
			site.getPostType(postType)?.viewable &&
			settings.supportsTemplateMode &&
			site.canUser('create', 'templates');
		return {
			postType,
			postId: editor.getCurrentPostId(),
			mode: editor.getRenderingMode(),
			deviceType: editor.getDeviceType() ?? 'Desktop',
			template:
				(knowsTemplate &&
					templateId &&
					site.getEditedEntityRecord('postType', TEMPLATE_POST_TYPE, templateId)) ||
				EMPTY_OBJECT,
			postContentAttributes: settings.postContentAttributes,
			isFocusedEntity: Boolean(settings.onNavigateToPreviousEntityRecord),
			isPreview: Boolean(settings.__unstableIsPreviewMode),
			isZoomedOut: select(blockEditorStore).__unstableGetEditorMode() === 'zoom-out',
			themeSupportsLayout: Boolean(theme.supportsLayout),
			hasLayoutStyles: !theme.disableLayoutStyles,
			hasGlobalPadding: Boolean(
				(theme.__experimentalFeatures as { useRootPaddingAwareAlignments?: boolean } | undefined)
					?.useRootPaddingAwareAlignments,
			),
		};
	});

function Title({
	autoFocus,
	hasGlobalPadding,
}: {
	autoFocus?: boolean;
	hasGlobalPadding: boolean;
}) {
	const registry = useRegistry();
	const [title, setTitle] = useState<PostTitleHandle | null>(null);
	useEffect(() => {
		if (autoFocus && registry.select(store).isCleanNewPost()) title?.focus();
	}, [autoFocus, registry, title]);
	return (
		<div
			ref={useTypingObserver()}
			contentEditable={false}
			className={clsx(
				'editor-visual-editor__post-title-wrapper edit-post-visual-editor__post-title-wrapper',
				hasGlobalPadding && 'has-global-padding',
			)}
		>
			<div id={useId()} className="editor-post-title__input">
				<PostTitle innerRef={setTitle} placeholder={__('Add title')} />
			</div>
		</div>
	);
}

/** The title and the blocks of a post, with the layout that the theme and the post's template specify. */
export function VisualEditor({
	autoFocus,
	styles,
	disableIframe = false,
	iframeProps,
	contentRef,
	className,
}: VisualEditorProps) {
	const {
		postType,
		mode,
		deviceType,
		template,
		postContentAttributes,
		themeSupportsLayout,
		isZoomedOut,
		...around
	} = useSurroundings();
	const [themeLayout] = useSettings('layout') as [Layout | undefined];
	const isDesign = GLOBAL_POST_TYPES.includes(postType);
	const isPostAlone = mode === 'post-only' && !isDesign;
	const isLocked = mode === 'template-locked';
	const postContent = useMemo(
		() => readPostContent(template, postContentAttributes),
		[template, postContentAttributes],
	);
	const layouts = useMemo(
		() =>
			getLayouts({
				isPostAlone,
				themeSupportsLayout,
				themeLayout,
				hasPostContentSetting: Boolean(postContentAttributes),
				postContent,
			}),
		[isPostAlone, themeSupportsLayout, themeLayout, postContentAttributes, postContent],
	);
	const { align } = postContent.attributes;
	const layoutClasses = useLayoutClasses(postContent.attributes, POST_CONTENT);
	const layoutCss = useLayoutStyles(postContent.attributes, POST_CONTENT, ROOT);
	const listClasses = isPostAlone
		? [
				themeSupportsLayout ? layoutClasses : 'is-layout-flow',
				align && `align${align}`,
				'vt-block-post-content',
			]
		: 'vt-site-blocks';

	const hasRoom = useViewportMatch('small');
	const enableResizing =
		isDesign && postType !== TEMPLATE_POST_TYPE && !around.isPreview && hasRoom && !isZoomedOut;
	const shouldIframe = !disableIframe || deviceType === 'Tablet' || deviceType === 'Mobile';
	const frame = {
		...iframeProps,
		...(isZoomedOut && ({ scale: 'default', frameSize: '20px' } as const)),
		style: { ...iframeProps?.style, ...useResizeCanvas(deviceType) },
	};
	const rootCss = `.is-root-container{display:flow-root;${enableResizing ? 'min-height:0!important;' : ''}}`;
	const sheets = useMemo(() => [...(styles ?? []), { css: rootCss }], [styles, rootCss]);

	const [sizeObserver, size] = useResizeObserver();
	const [content, setContent] = useState<HTMLElement | null>(null);
	const ownRef = useMemo(() => ({ current: content }), [content]);
	const typewriter = useTypewriter();
	const refs = useMergeRefs([
		setContent,
		contentRef,
		mode === 'post-only' ? typewriter : null,
		useFlashEditableBlocks({ isEnabled: isLocked }),
		useSelectNearestEditableBlock({ isEnabled: isLocked }),
	]);
	const wrapperName =
		postType === PATTERN_POST_TYPE ? 'core/block' : mode === 'post-only' ? POST_CONTENT : undefined;
	return (
		<div
			className={clsx('editor-visual-editor edit-post-visual-editor', className, {
				'has-padding': around.isFocusedEntity || enableResizing,
				'is-resizable': enableResizing,
				'is-iframed': shouldIframe,
			})}
			// Where nothing takes the format or the link, such as in the title, the browser would open its bookmarks or
			// its search, and the next words would go there.
			onKeyDown={(event) => {
				const isFormat = ['b', 'i', 'u', 'k'].some((key) => isKeyboardEvent.primary(event, key));
				if (isFormat) event.preventDefault();
			}}
		>
			<ResizableEditor
				enableResizing={enableResizing}
				height={postType === NAVIGATION_POST_TYPE ? undefined : size?.height}
			>
				<ExperimentalBlockCanvas
					shouldIframe={shouldIframe}
					contentRef={refs}
					styles={sheets}
					height="100%"
					iframeProps={frame}
				>
					{isPostAlone && themeSupportsLayout && around.hasLayoutStyles && (
						<>
							<LayoutStyle
								selector=".editor-visual-editor__post-title-wrapper"
								layout={layouts.fallback}
							/>
							<LayoutStyle selector={ROOT} layout={layouts.postEditor} />
							{align && <LayoutStyle css={ALIGNED_ROOT} />}
							{layoutCss && <LayoutStyle layout={layouts.ofPostContent} css={layoutCss} />}
						</>
					)}
					{isPostAlone && (
						<Title autoFocus={autoFocus} hasGlobalPadding={around.hasGlobalPadding} />
					)}
					<RecursionProvider blockName={wrapperName} uniqueId={around.postId}>
						<BlockList
							className={clsx(`is-${deviceType.toLowerCase()}-preview`, listClasses)}
							layout={layouts.blockList}
							dropZoneElement={disableIframe ? content : content?.parentElement}
							__unstableDisableDropZone={isLocked}
						/>
						{isLocked && <EditTemplateBlocksNotification contentRef={ownRef} />}
					</RecursionProvider>
					{enableResizing && sizeObserver}
				</ExperimentalBlockCanvas>
			</ResizableEditor>
		</div>
	);
}

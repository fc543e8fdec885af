import { copyToSystem } from '@veltrane/block-editor/browser';
import { Button, PanelBody, TextControl } from '@veltrane/components/browser';
import type { EntityRecord } from '@veltrane/core-data';
import { decodeEntities } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { addQueryArgs, safeDecodeURIComponent } from '@veltrane/url';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { getLabels } from '../../../store/labels';
import { useEditor, usePostType } from '../basics/use-editor';
import { PostScheduleLabel } from '../status/post-schedule';

const CLASS = 'post-publish-panel__postpublish';
const CONFIRMATION_TIME = 4000;

/** Returns the post's public address. The `link` of a scheduled post is still the address of its draft. */
function getAddress({ status, link, slug, permalink_template: template }: EntityRecord): string {
	if (status !== 'future' || !template) return link ?? '';
	return template.replace(
		template.includes('%postname%') ? '%postname%' : '%pagename%',
		() => slug,
	);
}

function CopyButton({ text }: { text: string }) {
	const [showCopyConfirmation, setShowCopyConfirmation] = useState(false);
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	useEffect(() => () => clearTimeout(timer.current), []);
	function confirm(): void {
		setShowCopyConfirmation(true);
		clearTimeout(timer.current);
		timer.current = setTimeout(() => setShowCopyConfirmation(false), CONFIRMATION_TIME);
	}
	return (
		<Button
			variant="secondary"
			onClick={() =>
				copyToSystem({ 'text/plain': text }) ? confirm() : setShowCopyConfirmation(false)
			}
		>
			{showCopyConfirmation ? __('Copied!') : __('Copy')}
		</Button>
	);
}

/** Shows the address of the post, when it is published if it is scheduled, and what the user can do next. */
export function PublishSummaryPanel({
	focusOnMount,
	children,
}: {
	focusOnMount?: boolean;
	children?: ReactNode;
}) {
	const post = useEditor((editor) => editor.getCurrentPost());
	const isScheduled = useEditor((editor) => editor.isCurrentPostScheduled());
	const labels = getLabels(usePostType());
	const address = getAddress(post);
	const link = useRef<HTMLAnchorElement>(null);
	useEffect(() => {
		// Takes the focus only if nothing else has it. Otherwise a user who continues to write while the post
		// is sent would lose the next words.
		if (focusOnMount && document.activeElement === document.body) link.current?.focus();
	}, [focusOnMount]);
	return (
		<div className={CLASS}>
			<PanelBody className={`${CLASS}-header`}>
				<div>
					<a ref={link} href={address}>
						{decodeEntities(post.title ?? '') || __('(no title)')}
					</a>{' '}
					{isScheduled ? (
						<>
							{__('is now scheduled. It will go live on')} <PostScheduleLabel full />.
						</>
					) : (
						__('is now live.')
					)}
				</div>
			</PanelBody>
			<PanelBody>
				<p className={`${CLASS}-subheader`}>
					<strong>{__('What’s next?')}</strong>
				</p>
				<div className={`${CLASS}-post-address-container`}>
					<TextControl
						readOnly
						className={`${CLASS}-post-address`}
						label={
							/* translators: %s: what one post of this type is called. */ sprintf(
								__('%s address'),
								labels.singular_name ?? '',
							)
						}
						value={safeDecodeURIComponent(address)}
						onFocus={({ target }) => target.select()}
					/>
					<div className={`${CLASS}-post-address__copy-button-wrap`}>
						<CopyButton text={address} />
					</div>
				</div>
				<div className={`${CLASS}-buttons`}>
					{!isScheduled && (
						<Button variant="primary" href={address}>
							{labels.view_item}
						</Button>
					)}
					<Button
						variant={isScheduled ? 'primary' : 'secondary'}
						href={addQueryArgs('post-new.php', { post_type: post.type })}
					>
						{labels.add_new_item}
					</Button>
				</div>
			</PanelBody>
			{children}
		</div>
	);
}

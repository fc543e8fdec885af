import { Button, ExternalLink, Notice, Spinner } from '@veltrane/components/browser';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { type PrivateDispatch, type PrivateSelect, store } from '@veltrane/editor/browser';
import { type Notice as NoticeRecord, store as noticesStore } from '@veltrane/notices';
import { Fragment, useEffect } from 'react';
import { unlock } from './panels';
import './shell.css';

/**
 * Whether a notice disappears by itself. If the user has to do something about it, it stays until it is
 * closed.
 */
const goesByItself = ({ type, status, explicitDismiss, actions }: NoticeRecord): boolean =>
	!explicitDismiss &&
	(status === 'success' || (actions.length === 0 && (type === 'snackbar' || status === 'info')));

/**
 * Returns how long a notice is shown, in milliseconds. This is enough time to read it. Errors are shown twice
 * as long, as the user may not look at them at once, and so are notices with something to press.
 */
const getStay = ({ content, status, actions }: NoticeRecord): number =>
	(status === 'error' || actions.length > 0 ? 2 : 1) * (3000 + 60 * content.length);

function PassingNotice({ notice }: { notice: NoticeRecord }) {
	const { removeNotice } = useDispatch(noticesStore);
	const { id, status, content, actions } = notice;
	useEffect(() => {
		if (!goesByItself(notice)) return undefined;
		const timer = setTimeout(() => removeNotice(id), getStay(notice));
		return () => clearTimeout(timer);
	}, [notice, id, removeNotice]);
	return (
		<Notice status={status} onRemove={() => removeNotice(id)}>
			{content}
			{actions.map((action, index) => (
				<Fragment key={index}>
					{' '}
					{'url' in action ? (
						<ExternalLink href={action.url}>{action.label}</ExternalLink>
					) : (
						<Button
							variant="link"
							onClick={() => {
								removeNotice(id);
								action.onClick();
							}}
						>
							{action.label}
						</Button>
					)}
				</Fragment>
			))}
		</Notice>
	);
}

/**
 * Tells the user that an upload or other work on a post isn't finished. Even if a notice says that the post
 * was saved, the result of this work isn't part of it yet. Publishing can be cancelled here if the publish
 * panel is closed.
 */
function PendingWork() {
	const { takePressBack } = unlock<PrivateDispatch>(useDispatch(store));
	const { isPending, isPublishing, hasPanel } = useSelect((select) => {
		const post = unlock<PrivateSelect>(select(store));
		return {
			isPending: post.hasPendingWork(),
			isPublishing: post.isPressed() && !post.isPressSent() && !post.isCurrentPostPublished(),
			hasPanel: post.isPublishSidebarOpened(),
		};
	}, []);
	return (
		<div role="status">
			{isPending && (
				<div className="components-notice is-info shell__waiting">
					<Spinner />
					Adding to the post…
					{isPublishing && !hasPanel && (
						<Button variant="tertiary" size="compact" onClick={() => takePressBack()}>
							Cancel publishing
						</Button>
					)}
				</div>
			)}
		</div>
	);
}

/** The editor's notices. They are below the canvas, so they cover no text that is being written. */
export const Notices = () => (
	<div className="shell__notices">
		{useSelect((select) => select(noticesStore).getNotices(), []).map((notice) => (
			<PassingNotice key={notice.id} notice={notice} />
		))}
		<PendingWork />
	</div>
);

import { useGoToBlock } from '@veltrane/block-editor/browser';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { useSelect } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { __, _n, sprintf } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { Fragment, type MouseEvent, type ReactNode } from 'react';
import { count } from '../../../word-count/count';
import { interpolate } from '../basics/interpolate';
import { useReading } from '../basics/reading';
import { useAttribute } from '../basics/use-editor';
import { useSettledContent } from '../basics/use-settled-content';
import { getOutline } from './outline';

export const CharacterCount = () => count(useSettledContent(), 'characters_including_spaces');

export const WordCount = () => (
	<span className="word-count">{useReading(useSettledContent()).words}</span>
);

export function TimeToRead() {
	const { minutes } = useReading(useSettledContent());
	/* translators: %d: the number of minutes. */
	const text =
		minutes === 0
			? __('<span>< 1</span> minute')
			: sprintf(_n('<span>%d</span> minute', '<span>%d</span> minutes', minutes), minutes);
	return <span className="time-to-read">{interpolate(text)}</span>;
}

export const DocumentOutlineItem = ({
	level,
	isValid,
	href,
	onSelect,
	children,
}: {
	level: string;
	isValid: boolean;
	href: string;
	onSelect?: (event: MouseEvent) => void;
	children?: ReactNode;
}) => (
	<li
		className={clsx(
			'document-outline__item',
			`is-${level.toLowerCase()}`,
			!isValid && 'is-invalid',
		)}
	>
		<a href={href} className="document-outline__button" onClick={onSelect}>
			<span className="document-outline__emdash" aria-hidden />
			<strong className="document-outline__level">{level}</strong>
			<span className="document-outline__item-content">{children}</span>
		</a>
	</li>
);

/** A drawing of four headings, the third of which skips a level. */
const Illustration = () => (
	<svg aria-hidden width={138} height={148} viewBox="0 0 138 148">
		<rect width={138} height={148} rx={4} fill="#f0f6fc" />
		{[1, 2, 4, 3].map((level, row) => (
			<g key={level} transform={`translate(0 ${29 + 30 * row})`}>
				<line x1={12} x2={4 + 20 * level} stroke="#ddd" />
				<rect
					x={4 + 20 * level}
					y={-11}
					width={28}
					height={22}
					rx={4}
					fill={level === 4 ? '#f0b849' : '#ddd'}
				/>
				<text x={18 + 20 * level} y={4} textAnchor="middle" fontSize={12} fill="#000">
					H{level}
				</text>
			</g>
		))}
	</svg>
);

/** The post's headings as links to their blocks, with remarks on wrong heading levels. */
export function DocumentOutline({
	onSelect,
	isTitleSupported,
}: {
	onSelect?: () => void;
	isTitleSupported?: boolean;
}) {
	const goToBlock = useGoToBlock();
	const title: string | undefined = useAttribute('title');
	const titleField =
		isTitleSupported && title ? document.querySelector('.editor-post-title__input') : null;
	const headings = getOutline(
		useSelect((select) => select(blockEditorStore).getBlocks(), []),
		Boolean(titleField),
	);
	if (headings.length === 0) {
		return (
			<div className="editor-document-outline has-no-headings">
				<Illustration />
				<p>
					{__(
						'Navigate the structure of your document and address issues like empty or incorrect heading levels.',
					)}
				</p>
			</div>
		);
	}
	function choose(event: MouseEvent, clientId: string): void {
		// Keeps the browser from following the link, which would take the focus out of the text.
		event.preventDefault();
		goToBlock(clientId);
		onSelect?.();
	}
	return (
		<div className="document-outline">
			<ul>
				{titleField && (
					<DocumentOutlineItem
						level={__('Title')}
						isValid
						href={`#${titleField.id}`}
						onSelect={onSelect}
					>
						{decodeEntities(title!)}
					</DocumentOutlineItem>
				)}
				{headings.map(({ clientId, level, text, remarks, isValid }) => (
					<DocumentOutlineItem
						key={clientId}
						level={`H${level}`}
						isValid={isValid}
						href={`#block-${clientId}`}
						onSelect={(event) => choose(event, clientId)}
					>
						{text || <em>{__('(Empty heading)')}</em>}
						{remarks.map((remark) => (
							<Fragment key={remark}>
								<br />
								<em>{remark}</em>
							</Fragment>
						))}
					</DocumentOutlineItem>
				))}
			</ul>
		</div>
	);
}

export const ListViewOutline = () => (
	<>
		<div className="editor-list-view-sidebar__outline">
			<span>{__('Characters:')}</span>
			<span>
				<CharacterCount />
			</span>
			<span>{__('Words:')}</span>
			<WordCount />
			<span>{__('Time to read:')}</span>
			<TimeToRead />
		</div>
		<DocumentOutline />
	</>
);

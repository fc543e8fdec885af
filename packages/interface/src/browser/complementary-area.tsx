import { Fill, Slot } from '@veltrane/components';
import {
	Button,
	Panel,
	__unstableAnimatePresence as AnimatePresence,
	__unstableMotion as Motion,
} from '@veltrane/components/browser';
import { usePrevious, useViewportMatch } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { check, closeSmall, starEmpty, starFilled } from '@veltrane/icons';
import { store as preferencesStore } from '@veltrane/preferences';
import { clsx } from 'clsx';
import {
	type ComponentProps,
	type ReactNode,
	useEffect,
	useLayoutEffect,
	useRef,
	useState,
} from 'react';
import { store } from '../store';
import { ComplementaryAreaMoreMenuItem, ComplementaryAreaToggle } from './area-toggle';
import './complementary-area.css';
import { PinnedItems } from './items';
import { type AreaIdentity, useAreaIdentity } from './plugin-context';

export interface ComplementaryAreaProps extends AreaIdentity {
	scope: string;
	title: string;
	smallScreenTitle?: string;
	/** Replaces the title and the pin button. */
	header?: ReactNode;
	closeLabel?: string;
	toggleShortcut?: string;
	isPinnable?: boolean;
	isActiveByDefault?: boolean;
	className?: string;
	headerClassName?: string;
	panelClassName?: string;
	children?: ReactNode;
}

const WIDTH = 280;
const HEADER = 'interface-complementary-area-header';

/**
 * Closes the area when the window gets small. Opens it again when the window gets wide, unless another area
 * was opened in between.
 */
function useWayOnSmallScreens(
	scope: string,
	identifier: string,
	active: string | null | undefined,
	isSmall: boolean,
): void {
	const { enableComplementaryArea, disableComplementaryArea } = useDispatch(store);
	const wasSmall = useRef(false);
	const hasGivenWay = useRef(false);
	useEffect(() => {
		if (active === identifier && isSmall && !wasSmall.current) {
			disableComplementaryArea(scope);
			hasGivenWay.current = true;
		} else if (hasGivenWay.current && !isSmall && wasSmall.current) {
			hasGivenWay.current = false;
			enableComplementaryArea(scope, identifier);
		} else if (active && active !== identifier) {
			hasGivenWay.current = false;
		}
		wasSmall.current = isSmall;
	}, [scope, identifier, active, isSmall, enableComplementaryArea, disableComplementaryArea]);
}

interface PinProps {
	scope: string;
	identifier: string;
	isPinned: boolean;
}

function Pin({ scope, identifier, isPinned }: PinProps) {
	const { pinItem, unpinItem } = useDispatch(store);
	return (
		<Button
			className="interface-complementary-area__pin-unpin-item"
			size="compact"
			icon={isPinned ? starFilled : starEmpty}
			label={isPinned ? __('Unpin from toolbar') : __('Pin to toolbar')}
			isPressed={isPinned}
			aria-expanded={isPinned}
			onClick={() => (isPinned ? unpinItem : pinItem)(scope, identifier)}
		/>
	);
}

function Area({
	scope,
	title,
	smallScreenTitle,
	header,
	closeLabel = __('Close plugin'),
	toggleShortcut,
	isPinnable = true,
	isActiveByDefault,
	className,
	headerClassName,
	panelClassName,
	children,
	...identity
}: ComplementaryAreaProps) {
	const { identifier, elementId, icon } = useAreaIdentity(identity);
	const { enableComplementaryArea, disableComplementaryArea } = useDispatch(store);
	const { active, isLoading, isPinned, hasLabels } = useSelect(
		(select) => ({
			active: select(store).getActiveComplementaryArea(scope),
			isLoading: select(store).isComplementaryAreaLoading(scope),
			isPinned: select(store).isItemPinned(scope, identifier),
			hasLabels: Boolean(select(preferencesStore).get('core', 'showIconLabels')),
		}),
		[scope, identifier],
	);
	const [isSmall, isLarge] = [useViewportMatch('medium', '<'), useViewportMatch('large')];
	useWayOnSmallScreens(scope, identifier, active, isSmall);
	const [isReady, setIsReady] = useState(false);
	useEffect(() => {
		if (active === undefined && isSmall) disableComplementaryArea(scope);
		else if (active === undefined && isActiveByDefault) enableComplementaryArea(scope, identifier);
		setIsReady(true);
	}, [
		active,
		isActiveByDefault,
		scope,
		identifier,
		isSmall,
		enableComplementaryArea,
		disableComplementaryArea,
	]);
	const before = usePrevious(active);
	const wasReady = usePrevious(isReady);
	const isActive = active === identifier;
	const element = useRef<HTMLDivElement>(null);
	const toggle = useRef<HTMLButtonElement>(null);
	useLayoutEffect(() => {
		// The closed area is still visible during its animation. When it is removed, the focus inside it
		// would be lost.
		if (!isActive && element.current?.contains(document.activeElement)) toggle.current?.focus();
	}, [isActive]);
	if (!isReady) return null;

	const isAtOnce = isSmall || !wasReady || Boolean(before && active && before !== active);
	const width = isSmall ? '100vw' : WIDTH;
	const close = (
		<ComplementaryAreaToggle
			scope={scope}
			identifier={identifier}
			icon={closeSmall}
			size="small"
			label={closeLabel}
			shortcut={toggleShortcut}
		/>
	);
	const panel = (
		<div
			ref={element}
			id={elementId}
			className={clsx('interface-complementary-area', className)}
			style={{ width }}
		>
			<div className={`components-panel__header ${HEADER}__small`}>
				{smallScreenTitle && <h2 className={`${HEADER}__small-title`}>{smallScreenTitle}</h2>}
				{close}
			</div>
			<div className={clsx('components-panel__header', HEADER, headerClassName)} tabIndex={-1}>
				{header ?? (
					<>
						<h2 className={`${HEADER}__title`}>{title}</h2>
						{isPinnable && <Pin {...{ scope, identifier, isPinned }} />}
					</>
				)}
				{close}
			</div>
			<Panel className={panelClassName}>{children}</Panel>
		</div>
	);
	return (
		<>
			{isPinnable && (
				<PinnedItems scope={scope}>
					{isPinned && (
						<ComplementaryAreaToggle
							ref={toggle}
							scope={scope}
							identifier={identifier}
							isPressed={isActive && (!hasLabels || isLarge)}
							aria-expanded={isActive}
							aria-disabled={isLoading}
							label={title}
							icon={hasLabels ? check : icon}
							showTooltip={!hasLabels}
							variant={hasLabels ? 'tertiary' : undefined}
							size="compact"
						/>
					)}
				</PinnedItems>
			)}
			{identity.name && isPinnable && (
				<ComplementaryAreaMoreMenuItem
					target={identity.name}
					scope={scope}
					identifier={identifier}
					icon={icon}
				>
					{title}
				</ComplementaryAreaMoreMenuItem>
			)}
			<Fill name={`ComplementaryArea/${scope}`}>
				{/* An area that is replaced by another one is removed at once, without an animation. */}
				{(isActive || !active) && (
					<AnimatePresence>
						{isActive && (
							<Motion
								className="interface-complementary-area__fill"
								initial={isAtOnce ? undefined : { width: 0 }}
								animate={{ width }}
								exit={{ width: 0 }}
								duration={isSmall ? 0 : 0.3}
							>
								{panel}
							</Motion>
						)}
					</AnimatePresence>
				)}
			</Fill>
		</>
	);
}

/**
 * A side panel, with buttons to open it in the toolbar and the menu. Of all areas with the same scope, only
 * one is shown at a time.
 */
export const ComplementaryArea = Object.assign(Area, {
	Slot: ({ scope, ...props }: { scope: string } & Omit<ComponentProps<typeof Slot>, 'name'>) => (
		<Slot {...props} name={`ComplementaryArea/${scope}`} />
	),
});

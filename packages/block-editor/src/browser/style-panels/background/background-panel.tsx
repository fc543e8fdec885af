import { __ } from '@veltrane/i18n';
import type { StyleTree, ThemeFileLink } from '../../../styles/config/types';
import { getResolvedThemeFilePath } from '../../../styles/config/theme-files';
import type { Background } from '../../../styles/supports/features/background';
import { PanelFrame, type PanelProps } from '../panel';
import { BackgroundImageControlItem } from './background-image-item';
import { BackgroundSizeControlItem } from './background-size-item';
import { type BackgroundImage, getShownImage } from './background-values';

const DEFAULT_CONTROLS = { backgroundImage: true, backgroundSize: false };

const resetAllFilter = (style: StyleTree | undefined) => ({ ...style, background: {} });

export interface BackgroundPanelProps extends PanelProps<keyof typeof DEFAULT_CONTROLS> {
	/** What holds where the style says nothing. */
	defaultValues?: Pick<Background, 'backgroundSize'>;
	headerLabel?: string;
	themeFileURIs?: readonly ThemeFileLink[];
	/** Gets a picture whose upload has outlasted the panel, which no longer knows the style. */
	onLateImage?: (image: BackgroundImage) => void;
}

/** The picture behind a box, and how it fills it. */
export function BackgroundPanel({
	as: Frame = PanelFrame,
	value,
	inheritedValue = value,
	onChange,
	settings,
	panelId,
	defaultControls = DEFAULT_CONTROLS,
	defaultValues,
	headerLabel = __('Background image'),
	themeFileURIs,
	onLateImage,
}: BackgroundPanelProps) {
	const own: Background = value?.background ?? {};
	const inherited: Background = inheritedValue?.background ?? {};
	const image = getShownImage(own, inherited);
	const url = image.url && getResolvedThemeFilePath(String(image.url), themeFileURIs);
	const item = {
		own,
		inherited,
		image: { ...image, url },
		panelId,
		onChange: (background: Background) => onChange({ ...value, background }),
	};
	return (
		<Frame label={headerLabel} {...{ resetAllFilter, value, onChange, panelId }}>
			<BackgroundImageControlItem
				// An upload that was begun for one block must not end in another.
				key={panelId}
				{...item}
				isShownByDefault={defaultControls.backgroundImage}
				onLateImage={onLateImage}
			/>
			{Boolean(settings?.background?.backgroundSize) && (
				<BackgroundSizeControlItem
					{...item}
					isShownByDefault={defaultControls.backgroundSize}
					defaultSize={defaultValues?.backgroundSize}
				/>
			)}
		</Frame>
	);
}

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
	/** The values that apply if the style has none. */
	defaultValues?: Pick<Background, 'backgroundSize'>;
	headerLabel?: string;
	themeFileURIs?: readonly ThemeFileLink[];
	/**
	 * Called with an image whose upload ended after the panel was closed. The panel doesn't know the latest
	 * style then.
	 */
	onLateImage?: (image: BackgroundImage) => void;
}

/** The controls for the background image of a box, and for how the image fills the box. */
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
				// The key keeps an upload that was started for one block from setting the image of another
				// block.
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

import { useNavigation, useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { __ } from '@veltrane/i18n';
import { useContext, useState } from 'react';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { NavBar } from '../../sheet/nav-bar';
import { IMAGE_DEFAULT_FOCAL_POINT } from './focal-point';
import type { FocalPoint } from './focal-point';
import { FocalPointPicker } from './focal-point-picker';

/** What this panel is given, or the screen that it stands on is opened with. */
export interface FocalPointSettings {
	focalPoint: FocalPoint;
	/** Called with the new point, if it is applied. */
	onFocalPointChange: (point: FocalPoint) => void;
	url: string;
}

/**
 * A screen of a sheet on which a focal point is chosen, and then applied or left as it was. The
 * parameters with which that screen was opened count before the properties.
 */
export function FocalPointSettingsPanel(props: Partial<FocalPointSettings>) {
	const navigation = useNavigation();
	const { params } = useRoute<RouteProp<Record<string, Partial<FocalPointSettings>>>>();
	const settings = { ...props, ...params };
	const { focalPoint = IMAGE_DEFAULT_FOCAL_POINT, onFocalPointChange, url = '' } = settings;
	const { shouldEnableBottomSheetScroll } = useContext(BottomSheetContext);
	const [draft, setDraft] = useState(focalPoint);
	return (
		<>
			<NavBar>
				<NavBar.DismissButton onPress={navigation.goBack} />
				<NavBar.Heading>{__('Edit focal point')}</NavBar.Heading>
				<NavBar.ApplyButton
					onPress={() => {
						navigation.goBack();
						onFocalPointChange?.(draft);
					}}
				/>
			</NavBar>
			<FocalPointPicker
				url={url}
				focalPoint={draft}
				onChange={(change) => setDraft((point) => ({ ...point, ...change }))}
				shouldEnableBottomSheetScroll={shouldEnableBottomSheetScroll}
			/>
		</>
	);
}

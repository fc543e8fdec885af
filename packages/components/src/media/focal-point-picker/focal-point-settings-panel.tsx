import { useNavigation, useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { __ } from '@veltrane/i18n';
import { useContext, useState } from 'react';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { NavBar } from '../../sheet/nav-bar';
import type { FocalPoint } from './focal-point';
import { FocalPointPicker } from './focal-point-picker';

/** What a screen of this panel is opened with. */
export interface FocalPointSettings {
	focalPoint: FocalPoint;
	/** Called with the new point, if it is applied. */
	onFocalPointChange: (point: FocalPoint) => void;
	url: string;
}

/** A screen of a sheet on which a focal point is chosen, and then applied or left as it was. */
export function FocalPointSettingsPanel() {
	const navigation = useNavigation();
	const { params } = useRoute<RouteProp<Record<string, FocalPointSettings>>>();
	const { shouldEnableBottomSheetScroll } = useContext(BottomSheetContext);
	const [draft, setDraft] = useState(params.focalPoint);
	return (
		<>
			<NavBar>
				<NavBar.DismissButton onPress={navigation.goBack} />
				<NavBar.Heading>{__('Edit focal point')}</NavBar.Heading>
				<NavBar.ApplyButton
					onPress={() => {
						navigation.goBack();
						params.onFocalPointChange(draft);
					}}
				/>
			</NavBar>
			<FocalPointPicker
				url={params.url}
				focalPoint={draft}
				onChange={(change) => setDraft((point) => ({ ...point, ...change }))}
				shouldEnableBottomSheetScroll={shouldEnableBottomSheetScroll}
			/>
		</>
	);
}

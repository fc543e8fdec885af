// Higher-order components that read and set the device for which the browser's editor previews the post.
import { useDispatch, useSelect } from '@veltrane/data/react';
import type { ComponentType, ReactNode } from 'react';

const getEditorStore = () =>
	document.getElementById('edit-site-editor') ? 'core/edit-site' : 'core/edit-post';

/** @public */
export const withPreviewDeviceType =
	() =>
	<Props extends object>(View: ComponentType<Props & { previewDeviceType?: string }>) =>
		function WithPreviewDeviceType(props: Props): ReactNode {
			const previewDeviceType = useSelect(
				(select): string | undefined =>
					select(getEditorStore())?.__experimentalGetPreviewDeviceType?.(),
				[],
			);
			return <View {...props} previewDeviceType={previewDeviceType} />;
		};

/** @public */
export const withSetPreviewDeviceType =
	() =>
	<Props extends object>(
		View: ComponentType<Props & { setPreviewDeviceType: (type: string) => void }>,
	) =>
		function WithSetPreviewDeviceType(props: Props): ReactNode {
			const { __experimentalSetPreviewDeviceType } = useDispatch(getEditorStore());
			return <View {...props} setPreviewDeviceType={__experimentalSetPreviewDeviceType} />;
		};

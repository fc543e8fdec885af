import { createClientId } from '@veltrane/blocks';
import { createProvider } from '@veltrane/compose';
import type { Notice } from '@veltrane/notices';
import { useMemo, useState } from 'react';
import type { ReactNode } from 'react';

import { NoticeList } from '../../basics/notice';

type OwnNotice = Pick<Notice, 'id' | 'status' | 'content'> & Partial<Notice>;

export interface NoticesProps {
	noticeList: readonly OwnNotice[];
	noticeOperations: {
		/** Shows a notice, even if a notice with the same id is already shown. */
		createNotice: (notice: Omit<OwnNotice, 'id'> & { id?: string }) => void;
		createErrorNotice: (content: string) => void;
		removeNotice: (id: string) => void;
		removeAllNotices: () => void;
	};
	/** The list of notices, for the view to render where it wants them; false if there are none. */
	noticeUI: ReactNode;
}

function useNotices(): NoticesProps {
	const [noticeList, setNoticeList] = useState<readonly OwnNotice[]>([]);
	const noticeOperations = useMemo((): NoticesProps['noticeOperations'] => {
		const createNotice: NoticesProps['noticeOperations']['createNotice'] = (notice) =>
			setNoticeList((list) => [...list, { ...notice, id: notice.id || createClientId() }]);
		return {
			createNotice,
			createErrorNotice: (content) => createNotice({ status: 'error', content }),
			removeNotice: (id) => setNoticeList((list) => list.filter((notice) => notice.id !== id)),
			removeAllNotices: () => setNoticeList([]),
		};
	}, []);
	return {
		noticeList,
		noticeOperations,
		noticeUI: noticeList.length > 0 && (
			<NoticeList notices={noticeList} onRemove={noticeOperations.removeNotice} />
		),
	};
}

/** Gives the view its own notices, which are separate from those of the editor. */
export const withNotices = createProvider(useNotices, 'withNotices');

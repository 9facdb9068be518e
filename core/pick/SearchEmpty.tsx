import { Empty } from '~/core/kit/Empty';

interface SearchEmptyProps {
  search: (text: string, submitted: boolean) => void;
  isSearching: boolean;
  /** The text whose search failed. */
  failed?: string;
}

/** Stands in for a tree in which nothing matches, so far as is known. */
export const SearchEmpty = ({ search, isSearching, failed }: SearchEmptyProps) =>
  failed ? (
    <Empty text="搜索失败" onRetry={() => search(failed, true)} />
  ) : (
    <Empty title={isSearching ? undefined : '没有数据'} loading={isSearching} />
  );

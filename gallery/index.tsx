/*
 * Lists links to pages from the sitemap, labelled by file name without .tsx.
 */
import { Link, useSitemap } from 'expo-router';
import { ScrollView } from 'react-native';

/** Every control of both kits, a page a topic. */
export default function GalleryIndex() {
  // Only routes whose context key has a hyphen are kept; without a sitemap the list is empty.
  const pages = (useSitemap()?.children ?? []).filter(page => page.contextKey.includes('-'));
  return (
    <ScrollView contentContainerStyle={{ padding: 16, gap: 4 }}>
      {pages.map(page => (
        <Link key={page.contextKey} href={page.href} style={{ paddingVertical: 12, fontSize: 16 }}>
          {page.filename.replace(/\.tsx$/, '')}
        </Link>
      ))}
    </ScrollView>
  );
}

/*
 * Writes the class name and message of a caught exception as one entry.
 */
#include "outside/crashes/CrashReporter.h"

#include "engine/core/TypeName.h"
#include "outside/analytics/AnalyticsFile.h"

void CrashReporter::Report(const std::exception& error) {
    AnalyticsFile(_file).Write({{"exception", ClassName(error)}, {"message", error.what()}});
}

#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/standard_library.pch.h"
